/*
 * Answers the requests of a campaign in which friends support a user to win a prize. Prizes and
 * campaigns live in the state that helpShareOf keeps for the world, and the handlers change it in
 * place. iwant finds or starts a campaign, getShare and helpHim look one up by id through named,
 * and detailsOf turns a campaign into reply fields. A campaign is open while it has fewer
 * supporters than its prize's turnout and its endTime is still ahead.
 */
import type { Answers, Ask } from '../../answer'
import type { Campaign, Prize } from './world'
import { AssistanceType, CampaignState } from '../../../src/models/invitation/helpShare'
import { found, need, pagedList, Refusal } from '../../answer'
import { withPrices } from '../../prices'
import { helpShareOf, newCampaign } from './world'

export const helpShare: Answers = withPrices({
  prizeList: ({ world, data }) => pagedList(helpShareOf(world).prizes.map(prize => ({ ...goodsOf(prize), id: prize.id, turnout: prize.turnout })), data),

  iwant({ world, user, data }) {
    need(data, 'id', 'lat', 'lng')
    const { prizes, campaigns } = helpShareOf(world)
    const prize = found(prizes.find(({ id }) => id === Number(data.id)), '奖品不存在')
    // Asking again for the same prize returns the open campaign instead of starting a second one.
    // A full or expired campaign doesn't count, so the user can then start afresh.
    const running = campaigns.find(each => each.owner === user && each.prize === prize && !isFull(each) && each.endTime > world.now())
    if (!running)
      campaigns.unshift(newCampaign(world, world.nextId(), user, prize))
    // unshift puts a new campaign at index 0, so campaigns[0] is the one just made when none was
    // running.
    return { details: detailsOf(running ?? campaigns[0]) }
  },

  getShare(ask) {
    const campaign = named(ask)
    return { details: detailsOf(campaign), history: campaign.supporters.map(({ info }) => ({ tagUserHead: info.iconUrl, tagUserName: info.nickname || info.mobile })) }
  },

  helpHim(ask) {
    need(ask.data, 'lat', 'lng')
    const campaign = named(ask)
    const refusal = refusalOf(ask, campaign)
    if (refusal)
      throw new Refusal(refusal)
    campaign.supporters.push(ask.user)
    return true
  },

  inviteHistory: ({ world, user, data }) => pagedList(helpShareOf(world).campaigns.filter(({ owner }) => owner === user).map(detailsOf), data),
})

function named({ world, data }: Ask): Campaign {
  return found(helpShareOf(world).campaigns.find(({ id }) => id === Number(data.id)), '助力任务不存在')
}

function isFull({ supporters, prize }: Campaign): boolean {
  return supporters.length >= prize.turnout
}

/**
 * The first rule that applies gives the message, and undefined means the support is accepted.
 * Owner and supporters are compared by object identity, so both must be the world's own user
 * objects.
 */
function refusalOf({ world, user }: Ask, campaign: Campaign) {
  if (campaign.owner === user)
    return '不能为自己助力'
  if (campaign.supporters.includes(user))
    return '您已经助力过了'
  if (isFull(campaign) || campaign.endTime <= world.now())
    return '助力已结束'
  if (campaign.prize.assistanceType === AssistanceType.NewUsers && user.info.realname)
    return '只有新用户可以助力'
}

function goodsOf({ goods, assistanceType }: Prize) {
  return { thumbnailUrl: goods.picUrl, productName: goods.productName, truePrice: goods.normWeChartVo[0].truePrice, assistanceType }
}

function detailsOf(campaign: Campaign) {
  const { id, prize, endTime, supporters } = campaign
  return {
    ...goodsOf(prize),
    id,
    state: isFull(campaign) ? CampaignState.Succeeded : CampaignState.Running,
    endTime,
    needNum: prize.turnout,
    currentNum: supporters.length,
    correlationCode: prize.goods.id,
    normId: prize.goods.normWeChartVo[0].id,
    deliveryType: prize.goods.deliveryType,
  }
}
