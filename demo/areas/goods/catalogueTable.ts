/**
 * Categories in three levels (`#`, `##`, `###`: picture, name, id of a first level), below them their goods:
 * picture, name, yuan per unit, and the packs with the units that each holds.
 */
export const catalogueTable = `
# leafy-green 蔬菜 11001
## leafy-green 叶菜类
### leafy-green 青菜
leafy-green 上海青 当日采摘 2.8/斤 10袋 20件
leafy-green 小青菜 嫩叶 3.2/斤 20件
leafy-green 菜心 广东菜心 4.6/斤 5袋 20件
leafy-green 芥蓝 鲜嫩 5.2/斤 15件
### leafy-green 白菜
leafy-green 大白菜 实心净菜 1.2/斤 40袋
leafy-green 娃娃菜 三棵装 4.5/袋 20箱
leafy-green 黄心白菜 甜嫩 1.6/斤 30件
### leafy-green 甘蓝
green-salad 圆包菜 紧实 1.5/斤 40袋
green-salad 牛心包菜 脆甜 1.9/斤 30件
green-salad 紫甘蓝 沙拉用 2.6/斤 20件
### leafy-green 菠菜
herb 大叶菠菜 带根 4.2/斤 10件
herb 小叶菠菜 红根 5.0/斤 10件
### leafy-green 生菜
green-salad 球生菜 汉堡用 3.6/斤 20件
green-salad 散叶生菜 涮锅用 3.9/斤 10件
green-salad 罗马生菜 沙拉用 5.8/斤 10件
### leafy-green 芹菜
herb 西芹 粗杆脆嫩 2.4/斤 30件
herb 香芹 细杆浓香 3.3/斤 20件
### herb 空心菜
herb 空心菜 嫩尖 3.8/斤 10件
herb 木耳菜 厚叶 3.5/斤 10件
### herb 油麦菜
herb 油麦菜 长叶 3.4/斤 10件
herb 莴笋尖 鲜嫩 4.0/斤 10件
## eggplant 瓜茄类
### tomato 番茄
tomato 普罗旺斯西红柿 沙瓤多汁 3.2/斤 10箱 20件
tomato 硬粉西红柿 耐放 2.6/斤 30件
tomato 圣女果 红珍珠 6.5/斤 8箱
### eggplant 茄子
eggplant 紫长茄 新鲜直采 2.9/斤 20件
eggplant 圆茄 烧烤用 2.7/斤 25件
### cucumber 瓜类
cucumber 黄瓜 带花鲜嫩 2.6/斤 30件
cucumber 水果黄瓜 小支 4.8/斤 10箱
cucumber 苦瓜 大顶 3.9/斤 20件
cucumber 丝瓜 去皮即用 4.4/斤 15件
cucumber 冬瓜 整个约18斤 0.9/斤 50袋
melon 老南瓜 粉糯 1.4/斤 40袋
### bell-pepper 椒类
bell-pepper 青椒 肉厚微辣 3.8/斤 20件
bell-pepper 红甜椒 彩椒 6.2/斤 10箱
hot-pepper 小米辣 特辣 8.8/斤 10件
hot-pepper 二荆条 香辣 5.6/斤 20件
hot-pepper 螺丝椒 皮薄 4.7/斤 20件
### ear-of-corn 玉米
ear-of-corn 水果玉米 甜脆 1.5/根 40件
ear-of-corn 糯玉米 白糯 1.2/根 50件
## potato 根茎类
### potato 薯类
potato 黄心土豆 中大果 1.3/斤 20袋 50件
potato 小土豆 烧烤用 1.8/斤 20袋
roasted-sweet-potato 红薯 蜜薯 2.2/斤 30件
roasted-sweet-potato 紫薯 粉糯 2.9/斤 20件
root-vegetable 铁棍山药 细毛 6.8/斤 10箱
root-vegetable 荔浦芋头 整个 4.3/斤 20件
### carrot 萝卜
carrot 胡萝卜 洗净 1.7/斤 20袋 50件
root-vegetable 白萝卜 沙地 1.1/斤 50件
root-vegetable 樱桃萝卜 凉拌用 4.9/斤 10件
### root-vegetable 莲藕笋
root-vegetable 粉藕 炖汤用 4.5/斤 20件
root-vegetable 脆藕 清炒用 4.2/斤 20件
tanabata-tree 春笋 带壳 7.6/斤 20件
root-vegetable 莴笋 去叶 2.3/斤 30件
## mushroom 菌菇类
### brown-mushroom 鲜菌
brown-mushroom 鲜香菇 中菇 5.9/斤 10件
brown-mushroom 平菇 整朵 3.4/斤 10件
brown-mushroom 杏鲍菇 粗杆 4.1/斤 10件
brown-mushroom 金针菇 真空装 2.2/袋 40件
brown-mushroom 海鲜菇 真空装 2.8/袋 40件
brown-mushroom 白玉菇 盒装 3.0/盒 30件
brown-mushroom 茶树菇 鲜 9.5/斤 5件
brown-mushroom 鸡枞菌 当季 48/斤
### mushroom 木耳银耳
brown-mushroom 鲜木耳 泡发 4.6/斤 10件
brown-mushroom 鲜银耳 整朵 12/斤 5件
## pea-pod 豆类
### pea-pod 鲜豆
pea-pod 四季豆 无筋 4.3/斤 20件
pea-pod 荷兰豆 嫩荚 8.6/斤 10件
pea-pod 豇豆 长条 4.1/斤 20件
pea-pod 毛豆 带壳 3.7/斤 20件
pea-pod 鲜豌豆米 去壳 9.8/斤 10件
### seedling 芽苗
seedling 黄豆芽 现发 1.5/斤 20件
seedling 绿豆芽 现发 1.4/斤 20件
seedling 豌豆尖 嫩芽 9.2/斤 5件
## garlic 葱姜蒜
### garlic 大蒜
garlic 干蒜头 大瓣 4.8/斤 20袋
garlic 蒜米 去皮 6.6/斤 10袋
herb 蒜苗 鲜 4.4/斤 20件
herb 蒜薹 嫩 5.3/斤 20件
### ginger-root 生姜
ginger-root 老姜 黄姜 6.2/斤 20件
ginger-root 仔姜 泡菜用 7.8/斤 10件
### herb 葱香菜
herb 小香葱 带根 5.5/斤 10件
herb 大葱 粗杆 2.8/斤 30件
herb 香菜 大叶 7.2/斤 5件
herb 薄荷叶 鲜 15/斤
onion 紫洋葱 大果 1.6/斤 40袋
onion 黄洋葱 西餐用 1.8/斤 40袋
### herb 韭菜
herb 韭菜 宽叶 2.9/斤 20件
herb 韭黄 当日割 7.5/斤 10件
## broccoli 花菜特菜
### broccoli 花菜
broccoli 西兰花 精选大朵 当日采摘 4.8/斤 20件
broccoli 有机花菜 松花 3.5/斤 20件
### avocado 特菜
avocado 牛油果 即食 6.9/个 24箱
herb 秋葵 短条 7.9/斤 10件
herb 芦笋 粗支 12.8/斤 10箱
herb 折耳根 洗净 8.5/斤 10件

# cut-of-meat 肉禽 11002
## pig 猪肉
### bacon 鲜猪肉
bacon 五花肉 带皮 17.5/斤 20件
cut-of-meat 前腿肉 去骨 13.8/斤 20件
cut-of-meat 后腿瘦肉 精修 14.9/斤 20件
cut-of-meat 里脊肉 整条 17.2/斤 10件
cut-of-meat 猪肉馅 三肥七瘦 13.5/斤 10袋
### meat-on-bone 排骨筒骨
meat-on-bone 精排 肋排 28.8/斤 10件
meat-on-bone 龙骨 炖汤用 9.9/斤 20件
meat-on-bone 筒子骨 整根 8.6/斤 20件
### pig 猪副
meat-on-bone 猪蹄 去毛 19.6/斤 20件
cut-of-meat 猪肚 洗净 26.5/斤 10件
cut-of-meat 猪肝 当日 8.9/斤 10件
pig 猪大肠 去油 21.8/斤 10件
## cow 牛羊肉
### cut-of-meat 牛肉
cut-of-meat 牛腱子 整块 42.8/斤 10件
cut-of-meat 牛腩 带筋 35.6/斤 20件
cut-of-meat 黄牛后腿 现切 39.8/斤 10件
cut-of-meat 牛肚 毛肚 33.5/斤 10件
meat-on-bone 牛骨 炖汤用 7.8/斤 20件
### ewe 羊肉
meat-on-bone 羊腿 带骨 38.5/斤 10件
cut-of-meat 羊排 法式 45.8/斤 10件
cut-of-meat 羊肉卷 涮锅用 32.6/斤 10箱
## poultry-leg 禽类
### chicken 鸡
chicken 三黄鸡 净膛 15.4/斤 20箱
chicken 老母鸡 炖汤用 18.8/斤 20箱
poultry-leg 琵琶腿 大号 7.6/斤 20箱
poultry-leg 鸡胸肉 去皮 7.9/斤 20箱
poultry-leg 鸡翅中 大号 18.6/斤 20箱
poultry-leg 鸡爪 大号 14.2/斤 20箱
poultry-leg 鸡胗 洗净 12.8/斤 10箱
### duck 鸭鹅
duck 白条鸭 整只 9.8/斤 20箱
poultry-leg 鸭腿 大号 7.2/斤 20箱
duck 鸭血 盒装 2.6/盒 30箱
duck 仔鹅 净膛 16.9/斤 20箱

# shrimp 水产 11003
## fish 鱼类
### fish 淡水鱼
fish 草鱼 现杀 8.8/斤 20件
fish 鲈鱼 一斤左右 18.5/斤 10件
fish 鲫鱼 活 12.6/斤 10件
fish 花鲢 整条 7.9/斤 20件
fish 黑鱼 现杀片鱼 15.8/斤 10件
fish 黄辣丁 活 26.8/斤 5件
### tropical-fish 海水鱼
fish 带鱼 中段 19.9/斤 10箱
fish 小黄鱼 冰鲜 16.8/斤 10箱
fish 三文鱼 冰鲜 68/斤
fish 多宝鱼 活 42/斤
## shrimp 虾蟹
### shrimp 虾
shrimp 基围虾 活 39.8/斤 5件
shrimp 青虾仁 大号 36.5/斤 10箱
shrimp 黑虎虾 冰鲜 58.6/斤 5箱
lobster 小龙虾 中青 26.8/斤 10件
lobster 波士顿龙虾 鲜活 128/只
### crab 蟹
crab 梭子蟹 冰鲜 32.8/斤 10箱
crab 大闸蟹 三两母 29.8/只 20箱
## oyster 贝类软体
### oyster 贝类
oyster 花甲 吐沙 7.8/斤 20件
oyster 生蚝 大个 3.8/个 60件
oyster 扇贝 蒜蓉用 2.5/个 60件
snail 田螺 剪尾 6.9/斤 20件
### squid 软体
squid 鱿鱼 整条 17.8/斤 20箱
octopus 小章鱼 冰鲜 29.6/斤 10箱
## frog 蛙鳝
### frog 蛙鳝龟鳖
frog 牛蛙 现杀 13.8/斤 20件
turtle 甲鱼 养殖 38.8/斤

# egg 蛋奶豆品 11004
## egg 蛋品类
### egg 鲜蛋
egg 谷物鲜鸡蛋 30枚 22.8/板 12箱
egg 土鸡蛋 30枚 33.6/板 6箱
egg 鲜鸭蛋 30枚 36.8/板 6箱
nest-with-eggs 鹌鹑蛋 散养 8.6/斤 20箱
### egg 蛋制品
egg 松花皮蛋 20枚 25.6/盒 8箱
egg 咸鸭蛋 流油 27.5/盒 8箱
## glass-of-milk 乳品类
### glass-of-milk 奶
glass-of-milk 纯牛奶 1升 9.8/盒 12箱
glass-of-milk 淡奶油 1升 36/盒 12箱
glass-of-milk 炼乳 5公斤 58/桶
### cheese-wedge 黄油奶酪
butter 黄油 无盐 32.8/块 20箱
cheese-wedge 马苏里拉 碎 26.5/斤 12箱
cheese-wedge 芝士片 84片 42/包 12箱
## beans 豆制品
### custard 豆腐
butter 老豆腐 现做 3.2/斤 10板
butter 嫩豆腐 盒装 2.4/盒 24箱
butter 内酯豆腐 盒装 2.2/盒 24箱
### custard 豆干豆皮
waffle 豆腐干 五香 6.8/斤 10件
flatbread 千张 薄 6.2/斤 10件
waffle 油豆腐 现炸 8.4/斤 10件
spaghetti 腐竹 干 18.6/斤 10件

# red-apple 水果 11005
## red-apple 核果仁果
### red-apple 苹果梨
red-apple 红富士 80果 5.2/斤 15箱
green-apple 青苹果 脆酸 6.4/斤 10箱
pear 皇冠梨 大果 3.6/斤 20箱
pear 雪梨 炖汤用 2.9/斤 20箱
### peach 桃李樱桃
peach 水蜜桃 软甜 7.8/斤 10箱
cherries 大樱桃 当季 32.8/斤 5箱
## tangerine 柑橘瓜类
### tangerine 柑橘
tangerine 沃柑 大果 5.6/斤 15箱
tangerine 脐橙 榨汁用 3.8/斤 20箱
lemon 黄柠檬 一级 1.6/个 60箱
lime 青柠檬 无籽 6.8/斤 10箱
### watermelon 瓜
watermelon 麒麟西瓜 8斤以上 2.3/斤 50件
melon 哈密瓜 脆甜 4.2/斤 20箱
## banana 热带浆果
### banana 热带水果
banana 香蕉 七成熟 2.8/斤 25箱
pineapple 菠萝 去皮 6.5/个 12箱
mango 小台芒 熟 7.2/斤 10箱
coconut 椰青 开口 9.9/个 9箱
kiwi-fruit 猕猴桃 绿心 2.1/个 36箱
### strawberry 浆果
strawberry 草莓 奶油 19.8/斤 5箱
blueberries 蓝莓 125克 12.8/盒 12箱
grapes 阳光葡萄 一级 15.8/斤 8箱

# sheaf-of-rice 米面粮油 11006
## cooked-rice 米
### cooked-rice 大米
cooked-rice 东北珍珠米 50斤 142/袋
cooked-rice 长粒香米 50斤 128/袋
cooked-rice 丝苗米 25斤 76/袋
cooked-rice 糯米 圆粒 3.6/斤 50袋
sheaf-of-rice 小米 黄 5.2/斤 20袋
sheaf-of-rice 黑米 5.8/斤 20袋
## bread 面
### bread 面粉
sheaf-of-rice 中筋面粉 50斤 96/袋
sheaf-of-rice 高筋面粉 50斤 112/袋
sheaf-of-rice 糯米粉 水磨 4.6/包 20箱
### spaghetti 面条粉丝
steaming-bowl 鲜面条 细圆 2.6/斤 20件
steaming-bowl 挂面 龙须 4.2/把 20箱
spaghetti 意大利面 5号 8.9/包 24箱
steaming-bowl 米粉 湿粉 2.4/斤 20件
spaghetti 红薯粉条 宽 7.8/斤 20袋
flatbread 鲜米皮 现做 3.0/斤 10件
## jar 食用油
### jar 植物油
jar 大豆油 20升 176/桶
jar 菜籽油 浓香 20升 238/桶
jar 花生油 5升 89/桶 4箱
jar 玉米油 5升 62/桶 4箱
olive 橄榄油 1升 68/瓶 12箱
### jar 猪油调和油
jar 煎炸专用油 20升 186/桶
butter 精炼猪油 20升 215/桶

# hot-pepper 调料 11007
## salt 基础调味
### salt 盐糖味精
salt 加碘盐 400克 1.8/包 50箱
salt 粗盐 腌制用 2.2/斤 50袋
salt 白砂糖 一级 4.1/斤 50袋
salt 冰糖 黄 5.6/斤 20箱
salt 味精 大颗粒 6.8/斤 20箱
salt 鸡精 1公斤 18.5/包 10箱
### jar 酱油醋
jar 生抽 1.9升 14.8/瓶 6箱
jar 老抽 1.9升 15.6/瓶 6箱
jar 蒸鱼豉油 1.9升 21.8/瓶 6箱
jar 陈醋 5升 19.8/桶 4箱
jar 白醋 5升 12.6/桶 4箱
jar 料酒 5升 16.5/桶 4箱
## hot-pepper 酱料火锅
### hot-pepper 辣酱
hot-pepper 红油豆瓣酱 5公斤 38/桶 4箱
hot-pepper 糟辣椒 5公斤 32/桶 4箱
hot-pepper 油辣椒 280克 7.9/瓶 24箱
hot-pepper 泡椒 整椒 28/桶 4箱
### canned-food 西式酱料
canned-food 番茄沙司 3.2公斤 26.8/罐 6箱
canned-food 沙拉酱 1公斤 15.8/包 12箱
canned-food 蚝油 6公斤 42/桶 4箱
honey-pot 蜂蜜 1公斤 36/瓶 12箱
### pot-of-food 火锅底料
pot-of-food 牛油火锅底料 500克 16.8/包 30箱
pot-of-food 酸汤底料 500克 12.5/包 30箱
pot-of-food 菌汤底料 200克 8.8/包 40箱
## chestnut 干调香料
### hot-pepper 干辣椒花椒
hot-pepper 干辣椒 子弹头 16.8/斤 20袋
hot-pepper 辣椒面 细 15.6/斤 20袋
chestnut 红花椒 大红袍 48/斤 10袋
chestnut 青花椒 保鲜 52/斤 10袋
### chestnut 香料
chestnut 八角 大红 32/斤 10袋
chestnut 桂皮 整片 18.6/斤 10袋
herb 香叶 19.8/斤 10袋
chestnut 草果 42/斤 10袋
chestnut 白芝麻 熟 13.5/斤 20袋

# brown-mushroom 干货 11008
## brown-mushroom 菌藻干货
### brown-mushroom 干菌
brown-mushroom 干香菇 金钱菇 46/斤 10袋
brown-mushroom 黑木耳 小碗耳 42/斤 10袋
brown-mushroom 银耳 整朵 38/斤 10袋
### leafy-green 海带紫菜
herb 干海带 厚 9.8/斤 20袋
herb 紫菜 头水 36/斤 10袋
## peanuts 坚果豆类
### peanuts 花生坚果
peanuts 花生米 红皮 7.6/斤 50袋
chestnut 板栗仁 去壳 14.8/斤 10箱
chestnut 核桃仁 26.8/斤 10箱
### beans 干豆
beans 黄豆 非转基因 3.8/斤 50袋
beans 绿豆 5.2/斤 50袋
beans 红豆 6.8/斤 50袋
## honey-pot 南北滋补
### cherries 枣莲枸杞
cherries 红枣 免洗 12.6/斤 20箱
cherries 枸杞 特级 42/斤 10箱
peanuts 莲子 去芯 32/斤 10箱

# dumpling 冻品 11009
## dumpling 面点
### dumpling 水饺汤圆
dumpling 猪肉白菜水饺 2公斤 26.8/包 5箱
dumpling 韭菜鸡蛋水饺 2公斤 25.8/包 5箱
dango 黑芝麻汤圆 1公斤 15.8/包 10箱
### croissant 馒头包子
dumpling 刀切馒头 30个 14.6/包 8箱
dumpling 鲜肉包 30个 22.8/包 8箱
flatbread 手抓饼 20片 18.6/包 10箱
baguette-bread 安心油条 30根 19.8/包 8箱
## oden 丸子烧烤
### oden 火锅丸滑
oden 牛肉丸 2.5公斤 68/包 4箱
oden 鱼豆腐 2.5公斤 46/包 4箱
fish-cake-with-swirl 蟹味棒 1公斤 19.8/包 10箱
fried-shrimp 虾滑 150克 8.8/袋 40箱
### poultry-leg 油炸小吃
poultry-leg 香酥鸡块 1公斤 18.8/包 10箱
french-fries 冷冻薯条 2公斤 21.6/包 6箱
fried-shrimp 面包虾 30只 32.8/盒 10箱
hot-dog 烤肠 50根 45/包 6箱

# beverage-box 酒水饮料 11010
## cup-with-straw 饮料
### cup-with-straw 水与饮料
droplet 饮用纯净水 550毫升 1.1/瓶 24箱
cup-with-straw 可乐型汽水 330毫升 1.9/罐 24箱
cup-with-straw 柠檬味汽水 330毫升 1.9/罐 24箱
beverage-box 橙汁 1升 8.6/盒 12箱
beverage-box 酸梅汤 1升 6.8/瓶 12箱
coconut 椰汁 1.25升 9.8/瓶 6箱
glass-of-milk 豆奶 250毫升 2.1/瓶 24箱
### teapot 茶
teacup-without-handle 绿茶 散装 58/斤 10箱
teacup-without-handle 茉莉花茶 42/斤 10箱
## beer-mug 酒类
### beer-mug 啤酒
beer-mug 淡爽啤酒 500毫升 3.2/瓶 12箱
beer-mug 精酿白啤 1升 12.8/罐 12箱
### sake 白酒红酒
sake 高粱白酒 5升 78/桶 4箱
wine-glass 干红葡萄酒 750毫升 36/瓶 6箱

# fork-and-knife 餐厨用品 14045
## takeout-box 打包用品
### takeout-box 餐盒杯袋
takeout-box 圆形餐盒 1000毫升 0.38/套 300箱
takeout-box 牛皮纸餐盒 750毫升 0.56/个 300箱
cup-with-straw 塑料杯 500毫升 0.22/个 1000箱
shopping-bags 背心袋 中号 8.6/把 30箱
### chopsticks 筷勺纸巾
chopsticks 一次性筷子 独立包装 7.8/包 20箱
spoon 一次性汤勺 6.2/包 30箱
roll-of-paper 餐巾纸 200抽 1.9/包 60箱
## sponge 清洁厨具
### sponge 清洁
lotion-bottle 洗洁精 5公斤 16.8/桶 4箱
sponge 百洁布 10片 5.8/包 40箱
lotion-bottle 洗手液 500毫升 6.9/瓶 24箱
gloves 乳胶手套 中号 4.6/双 60箱
### kitchen-knife 厨具
kitchen-knife 切片刀 不锈钢 42/把
cooking 不粘平底锅 28厘米 86/口
salt 调味罐 大号 9.8/个 24箱

# fire 超值卖场 11066
## fire 夜宵食材
### lobster 夜宵海鲜
lobster 麻辣小龙虾 加热即食 32.8/盒 10箱
oyster 蒜蓉生蚝 12只 29.8/盒 10箱
squid 铁板鱿鱼须 2公斤 45.8/包 5箱
### hot-pepper 烧烤串
oden 羊肉串 50串 58/包 10箱
oden 牛肉串 50串 62/包 10箱
oden 鸡尖串 50串 36.8/包 10箱
oden 土豆片串 50串 22.8/包 10箱
## beer-mug 夜宵酒水
### beer-mug 冰镇饮品
beer-mug 纯生啤酒 500毫升 4.8/瓶 12箱
shaved-ice 冰粉 桶装 26/桶 4箱
`
