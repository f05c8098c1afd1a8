import { expect, it } from 'vitest'
import { cleanMarkup, textParts } from '@/models/common/markup'

it.each([
  ['highlights stay', '<font color="red">黄</font>瓜', '<font color="red">黄</font>瓜'],
  ['scripts go with what they hold', 'a<script>alert(1)</script>b<SCRIPT>', 'ab'],
  ['handlers and unknown tags go', '<img src=x onerror=alert(1)><video src="https://a/b">', '<img>'],
  ['only web addresses are linked', '<a href="javascript:alert(1)">a</a><a href=\'https://a/b\'>b</a>', '<a>a</a><a href="https://a/b">b</a>'],
  ['a quote can\'t open an attribute', '<b title=\'"><i onclick="x"\'>a</b>', '<b title="&quot;>&lt;i onclick=&quot;x&quot;">a</b>'],
  ['styles load nothing', '<p style="color:red">a</p><p style="background:URL (//x)">b</p>', '<p style="color:red">a</p><p>b</p>'],
  ['what is no tag is text', '3 < 5 > 2 <b', '3 &lt; 5 &gt; 2 &lt;b'],
])('%s', (_, markup, expected) => {
  expect(cleanMarkup(markup)).toBe(expected)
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

it.each(['<font color="red;background:url(//x)">a</font>', '<b style="color:red;background:image-set(\'//x\' 1x)">a</b>'])('a name takes only the colour of %s', (name) => {
  expect(textParts(name)).toEqual([{ text: 'a', style: 'color:red' }])
})
