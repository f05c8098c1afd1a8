/** Codes whose pictures are numbered by their place in this list. */
export const CLASSIC_CODES = `
  /::) /::~ /::B /::| /:8-) /::< /::$ /::X /::Z /::'(
  /::-| /::@ /::P /::D /::O /::( /::+ /:--b /::Q /::T
  /:,@P /:,@-D /::d /:,@o /::g /:|-) /::! /::L /::> /::,@
  /:,@f /::-S /:? /:,@x /:,@@ /::8 /:,@! /:!!! /:xx /:bye
  /:wipe /:dig /:handclap /:&-( /:B-) /:<@ /:@> /::-O /:>-| /:P-(
  /::'| /:X-) /::* /:@x /:8* /:pd /:<W> /:beer /:basketb /:oo
  /:coffee /:eat /:pig /:rose /:fade /:showlove /:heart /:break /:cake /:li
  /:bome /:kn /:footb /:ladybug /:shit /:moon /:sun /:gift /:hug /:strong
  /:weak /:share /:v /:@) /:jj /:@@ /:bad /:lvu /:no /:ok
  /:love /:<L> /:jump /:shake /:<O> /:circle /:kotow /:turn /:skip /:oY
`.trim().split(/\s+/)

/** Codes whose pictures are the cells of one large picture, counted from 1. */
export const NAMED_CODES: Record<string, [col: number, row: number]> = {
  ':smile:': [11, 3],
  ':mask:': [4, 1],
  ':joy:': [11, 2],
  ':stuck_out_tongue_closed_eyes:': [1, 4],
  ':flushed:': [11, 8],
  ':scream:': [11, 7],
  ':pensive:': [11, 5],
  ':unamused:': [11, 4],
  '[Hey]': [8, 7],
  '[Smirk]': [2, 1],
  '[Smart]': [2, 2],
  '[Concerned]': [1, 3],
  '[Yeah!]': [3, 2],
  ':ghost:': [10, 10],
  ':pray:': [11, 9],
  ':muscle:': [11, 1],
  ':tada:': [9, 10],
  ':gift:': [8, 10],
  '[Packet]': [3, 1],
  '[好的]': [7, 5],
  '[加油]': [4, 6],
  '[汗]': [5, 6],
  '[天啊]': [6, 6],
  '[Emm]': [7, 1],
  '[社会社会]': [7, 2],
  '[旺柴]': [7, 3],
  '[加油加油]': [4, 6],
  '[吃瓜]': [3, 6],
  '[Facepalm]': [1, 2],
  '[哇]': [1, 7],
  '[打脸]': [7, 6],
  '[囧]': [5, 1],
}
