import { expect, it, vi } from 'vitest'
import { cleanMarkup, textParts } from '@/models/common/markup'

vi.stubGlobal('uni', { canIUse: () => false, getSystemInfoSync: () => ({ windowWidth: 375 }) })
// @ts-expect-error The library has no types.
const { default: Parser } = await import('mp-html/dist/uni-app/components/mp-html/parser')

/** What the rich-text library would draw. */
const drawn = (markup: string) => JSON.stringify(new Parser({ nodes: [], plugins: [] }).parse(cleanMarkup(markup)))

it.each([
  ['highlights stay', '<font color="red">黄</font>瓜', '<font color="red">黄</font>瓜'],
  ['scripts go with what they hold', 'a<script>alert(1)</script>b<SCRIPT>', 'ab'],
  ['handlers and unknown tags go', '<img src=x onerror=alert(1)><video src="https://a/b">', '<img>'],
  ['only web addresses are linked', '<a href="javascript:alert(1)">a</a><a href=\'https://a/b?c=1&amp;d="2"\'>b</a>', '<a>a</a><a href="https://a/b?c=1&amp;d=&quot;2&quot;">b</a>'],
  ['a quote can\'t open an attribute', '<a href=\'https://a"><i onclick="x"\'>a</a>', '<a href="https://a&quot;&gt;&lt;i onclick=&quot;x&quot;">a</a>'],
  ['styles load nothing', '<p style="color:red">a</p><p style="background:URL (//x)">b</p>', '<p style="color:red">a</p><p>b</p>'],
  ['an encoded "&" is a plain one, unless a reference would begin there', '肉&amp;蛋 &amp;lt;', '肉&蛋 &amp;lt;'],
  ['what is no tag is text', '3 < 5 > 2 <b', '3 &lt; 5 &gt; 2 &lt;b'],
])('%s', (_, markup, expected) => {
  expect(cleanMarkup(markup)).toBe(expected)
})

it.each([
  'style="&#112;osition:fixed"',
  'style="&#x70;osition:fixed"',
  'style="&amp;#112;osition:fixed"',
  'style="color:red&semi;position:fixed"',
  'style="color:red&#59position:fixed;"',
  'style="pos\\ition:fixed"',
  'style="/**/position:fixed"',
  'style="font-family:&quot;a;position:fixed"',
  'style="transform:scale(99)"',
  'style="background:&#117;rl(//x)"',
  'style="background:u\\72l(//x)"',
  'style="background:image-set(\'//x\' 1x)"',
  'style="width:expression(alert(1))"',
  'color="red;position:fixed"',
  'align="left;position:fixed"',
  'size="1;position:fixed" face="a;position:fixed" dir="ltr;position:fixed"',
  'width="1;position:fixed" class="fixed" id="x" data-x="position"',
  'href="&#106;avascript:alert(1)"',
])('%s applies nothing', (attribute) => {
  for (const tag of ['font', 'p', 'a', 'table', 'img'])
    expect(drawn(`<${tag} ${attribute}>a</${tag}>`)).not.toMatch(/position|fixed|scale|x'|\/\/x|expression|script/)
})

it('colours, sizes, tables and pictures are drawn', () => {
  const text = drawn(`<p style="COLOR: rgb(1, 2, 3); font-family: &quot;微软雅黑&quot;; margin-left:-2px"><font size="5" color="#f00">a</font></p>
    <table width="100%" align="center"><tr><td colspan="2" style="border:1px solid #eee;width:calc(50% - 2px)">b</td></tr></table>
    <img src="https://a/b.jpg?c=1&amp;d=2" width="50%" height="20">`)
  for (const part of ['color:rgb(1, 2, 3);font-family:\'微软雅黑\';margin-left:-2px', 'color:#f00;font-size:x-large', 'width:100%', 'margin-inline-start:auto', 'border:1px solid #eee', 'calc(50% - 2px)', 'https://a/b.jpg?c=1&d=2', 'width:50%;height:20px'])
    expect(text).toContain(part)
})

it('a highlighted name is a line of coloured parts', () => {
  expect(textParts('黄心<span style="color:#f4511e">土豆<b>片</b></span> &lt;大&gt; <font color="red">果</font><img src=x>')).toEqual([
    { text: '黄心', style: undefined },
    { text: '土豆', style: 'color:#f4511e' },
    { text: '片', style: 'color:#f4511e' },
    { text: ' <大> ', style: undefined },
    { text: '果', style: 'color:red' },
  ])
})

it.each<[string, string?]>([
  ['<font color="red;background:url(//x)">a</font>'],
  ['<b style="color:red;background:image-set(\'//x\' 1x)">a</b>', 'color:red'],
])('a name takes no more than a colour of %s', (name, style) => {
  expect(textParts(name)).toEqual([{ text: 'a', style }])
})
