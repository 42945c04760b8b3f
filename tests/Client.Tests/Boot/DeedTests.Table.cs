namespace Zq.Client.Tests.Boot;

public sealed partial class DeedTests
{
    /// <summary>
    /// A row is <c>steps -> requests &lt;- packets of the server</c>, each part optional; without an arrow to the right nothing may be sent.
    /// A click that ends the steps is pressed as a double click (a "wait" after it keeps it single, where fast repeats count).
    /// The steps are those of <see cref="Hands"/>, the packets written as in <see cref="Core.Tests.Packets.PacketText"/>, with
    /// <c>药水×300</c> for an item record, <c>me</c> for the own object id and <c>here</c> for the own position.
    /// Every scene begins in a new game, with the <see cref="Things"/> in the bag and the player 小满 (501) nearby.
    /// </summary>
    private const string Table = """
        # bag
        道具                                     -> 14
        [药水], 摧毁, 数量=5, 确定               -> 60 D=9600 Q=5
        [铁矿], 丢下, 数量=7, 确定               -> 17 D=9700 Q=7 here
        [木材], 摧毁, 取消                       -> nothing
        drag [木材] out, 数量=6, 确定            -> 17 D=9710 Q=6 here
        drag [木材] [宝石], hides 确定           -> nothing
        <- 5F D=1 D D D=248 C=0 C=0
        [短弓], 结晶化, 确定                     -> 2F D=9131 Q=1
        twice [药水]                             -> 19 D=9600 D=0
        [长剑], [长剑]                           -> 19 D=9101 D=0 <- 21 H=1 H=3 长剑×1

        # shortcuts
        道具, drag [药水] F3                     -> 14; 3D D=1 D=2 D=9600 D=0 D=0 <- 44 D=1 D=2 D=9600 B20; 44 D=1 D=4 D=9463 B20
        <- 44 D=1 D=5 D=9101 B20; 44 D=3 D=7 D=34 D; 44 D=3 D=3 D=203 D; 44 D=1 D=8 D=9131 B20
        twice F3                                 -> 19 D=9600 D=0; 19 D=9600 D=0
        twice F4                                 -> 56 D=203 D=0 C=0; 56 D=203 D=0 C=0
        F5                                       -> D0:000D D=463 D=1 <- FE:000C D=463 D=1
        F6, F6, F9, F6, wait                     -> 19 D=9101 D=0; 19 D=9131 D=0; 19 D=9101 D=0 <- 1F; 21 H=1 H=2 短弓×1; 21 H=1 H=2 长剑×1
        F6                                       -> 19 D=9101 D=0 <- 21 H=1 H=2 D=9101 D=101 D Q=1 H=0 H H=1 B42
        F8                                       -> 56 D=34 D=0 C=0
        drag F3 F5                               -> 3D D=1 D=4 D=9600 D=0 D=0; 3D D=1 D=2 D=9463 D=0 D=0
        drag F3 F7                               -> 3D D=1 D=6 D=9600 D=0 D=0; 3F D=2
        drag F5 out                              -> 3F D=4

        # shop
        <- FE:00B7 D=0 Q=50000 D=31 H=2 D D=101 D Q=0 H=0 H H D=128 B38 Q=900 药水×0 Q=40
        <- FE:00B7 D=1 H=2 木材×80 Q=3 铁矿×50 Q=5 H=2 皮甲×1 D=4 Q=70 短弓×1 D=6 Q=80
        [药水], 数量=12, 确定                    -> nothing
        确定                                     -> 40 D=31 D=1 D=600 Q=12 <- 1F
        [长剑], 数量=2, 确定                     -> nothing
        确定                                     -> 40 D=31 D=2 D=101 Q=1 D=101 Q=1 <- 1F
        [长剑], 数量=60, 确定, 确定              -> nothing
        出售, [铁矿], 数量=7, 确定, 确定         -> 37 D=31 D=1 D=9700 D=700 Q=7 <- 21 H=1 H=2 铁矿×43
        回购, [短弓], 确定                       -> D0:0075 D=31 D=1 D=6
        [皮甲], 确定                             -> nothing <- FE:00B7 D=1 H=0 H=1 皮甲×1 D=3 Q=70
        确定, [皮甲], 确定                       -> D0:0075 D=31 D=1 D=3 <- 1F
        [皮甲], 确定                             -> D0:0075 D=31 D=1 D=3 <- 21 H=1 H=1 皮甲×1
        [皮甲], 确定                             -> D0:0075 D=31 D=1 D=3
        取消                                     -> nothing
        <- D0 D=44 D D D D=2 D=7 C B26 H H D=101 D H Q H=0 B24 D=700 H Q=51 H=0 B24 D=8 C B26 H H D=600 D H Q H=0 B24 D=710 H Q=6 H=0 B24
        [长剑], 交换                             -> nothing
        [药水], +10, +1, 交换                    -> B0 D=44 D=8 Q=12 H=0 D=0 D=0 B16
        取消                                     -> nothing

        # stores of others
        <- A1 D=501 D=0 Q=50000 D=2 长剑×1 Q=900 Q 药水×30 Q=45 Q
        [药水], 数量=12, 确定, 购买              -> 83 D=501 D=1 D=9600 Q=12 Q=45
        <- A1 D=501 D=1 Q=50000 D=2 长剑×1 Q=900 Q 药水×30 Q=45 Q
        [药水], 购买                             -> 83 D=501 D=2 D=9101 Q=1 Q=900 D=9600 Q=30 Q=45
        <- BE D=501 Q=50000 D=1 铁矿×1 D=9700 Q=8 Q Q=20
        [铁矿], 数量=7, 确定, 出售               -> 9F D=501 D=1 D=9700 D=700 H=0 H=0 Q=7 Q=8
        <- 21 H=1 H=1 D=9102 D=101 D Q=1 B48; BE D=501 Q=50000 D=1 长剑×1 D=9101 Q=8 Q Q=3
        [长剑], 出售                             -> 9F D=501 D=1 D=9101 D=101 H=0 H=0 Q=1 Q=8
        <- BE D=501 Q=50000 D=1 长剑×1 D=0 Q=8 Q Q=3
        [长剑], 出售, shows 先点上面的物品       -> nothing
        <- 21 H=1 H=2 D=9101 D=101 D=5 Q H=0 H H=1 B42; BE D=501 Q=50000 D=1 长剑×1 D=9101 Q=8 Q Q
        [长剑], 出售, shows 先点上面的物品       -> nothing
        <- A1 D=501 D=0 Q=50000 D=1 长剑×1 Q=900 Q
        [长剑], 取消                             -> nothing

        # a store whose sign, "~MC1~", asks for the mall's currency
        <- A2 D=501 H=126 H=77 H=67 H=49 H=126 H=0; A1 D=501 D=0 Q=50000 D=1 长剑×1 Q=60000 Q
        [长剑], 购买                             -> 83 D=501 D=1 D=9101 Q=1 Q=60000

        # own store
        <- A0 me D=0 Q=50000 D=2 长剑×1 Q=450 药水×300 Q=20 D=0
        [药水], 数量=12/55, 确定, 招牌=便宜, 整批出售, 开始 -> 97 S=便宜; 31 D=1 D=1 D=9600 Q=12 Q=55
        <- 31 here D me S=阿石 B188 B8 D D D speeds B12 S= B16 C C B4 C=8; A0 me D=1 Q=50000 D=1 长剑×1 Q=450 D=1 药水×12 Q=55 Q=20
        [长剑], 确定, 关闭                       -> 97 S=便宜; 31 D=1 D=1 D=9600 Q=12 Q=55
        <- A0 me D=0 Q=50000 D=1 长剑×1 Q=450 D=0
        [长剑], 确定, 关闭                       -> 96
        <- BD me Q=50000 D=2 木材×80 Q=2 铁矿×50 Q=3 D=0
        [铁矿], 数量=40/9, 确定, 招牌=收矿, 开始 -> 9D S=收矿; 9A D=1 D=700 D=0 Q=40 Q=9 B16
        <- BD me Q=50000 D=0 D=1 铁矿×50 Q=9 Q=3 Q=40
        收摊                                     -> 9C

        # trade
        <- 70 D=501
        拒绝                                     -> 55 D=0 <- 70 D=501
        同意                                     -> 55 D=1 <- 14 D=501 H=2 长剑×1 药水×300
        [药水], say 便宜点                       -> 49 S=便宜点 D=0
        [药水], type 12, 放入                    -> 1B D=501 D=9600 Q=12
        取消                                     -> 1C D=0
        close                                    -> 1C D=0
        确定                                     -> 1C D=1

        # warehouse and freight
        <- 41 H=1 Q=50000 H=2 长剑×1 D 药水×300 D
        [药水], +10, 确定                        -> 3B D=1 D=9600 Q=11
        <- 42 H=2 Q=50000 H=2 木材×80 D 铁矿×50 D
        [木材], [铁矿], 全部, 确定               -> 3C D=2 D=9710 Q=1 D=9700 Q=50
        <- 41 H=1 Q=50000 H=1 长剑×1 D
        [长剑], 取消                             -> nothing
        <- C8 D=2 D=61 S=大牛 D=62 S=二丫
        二丫                                     -> A7 D=62 <- D2 D=62 Q=50000 D=3 长剑×1 D 药水×300 D 铁矿×50 D
        [药水], [铁矿], 寄出                     -> A8 D=62 D=2 D=9600 Q=300 D=9700 Q=50

        # try-on, auction, gifts and mall
        <- F5 C C C C Q=50000 D=33 H=2 D=101 H H Q=10 D=330 H H Q=10
        [皮甲], 试穿                             -> C7 D=0 D=33 D=1 D=330
        关闭                                     -> nothing
        <- FE:0068 C D=17 Q=1000 D=600 长剑×1
        目前最高价…=1250                         -> nothing <- FE:0068 C D=17 Q=1100 D=590 长剑×1
        出价                                     -> D0:0039 D=17 Q=1250; D0:003A D=17
        <- FE:0068 C D=17 Q=1000 D=600 D=9 D=101 D Q=1 B48
        出价                                     -> nothing
        关闭                                     -> nothing
        <- FE:0086 D=2 D=3 D=71 D=101 Q D S=大牛 D=4 D=72 D=600 Q=30 D S=二丫
        [药水], 数量=12, 领取                    -> D0:0052 D=4 D=72 Q=12
        取消                                     -> nothing
        商城                                     -> D0:0089; D0:008A
        <- FE:00D5 D Q=9000; FE:00D6 D=1 D=42 H=5 D=35 B25
        wait                                     -> D0:008B D=42 <- FE:00D7 D=42 D=35 D=1 D=600 D=10 D D
        [药水], 数量=3, 购买                     -> nothing
        确定购买？                               -> D0:008C D=42 D=3

        # manor
        <- E9 Q=50000 D=3 H=2 大麦×500 Q=7 小麦×500 Q=9
        小麦, type 25, 买                        -> C5 D=3 D=1 D=801 Q=25
        <- FE:002C D=3 D=2 D=9801 D=801 D C D C D D=4 Q=60 Q=9 C Q=90 D=9802 D=802 D C D C D D=5 Q=60 Q=9 C Q=40
        小麦                                     -> D0:0002 D=1 D=9801 D=801 D=4 Q=60 <- FE:002C D=3 D=1 D=9802 D=802 D C D C D D=5 Q=60 Q=9 C Q=40
        关闭                                     -> nothing
        <- FE:0026 D=3 D=1 D=801 D C D C D D=900 D D=5 D=50 Q Q Q Q
        小麦=300/12, 送出                        -> D0:0003 D=3 D=1 D=801 Q=300 Q=12
        <- FE:002B D=4 D=1 D=802 D C D C D D=900 D D=5 D=50 Q Q C Q Q C
        大麦=200/14, 奖励1, 送出                 -> D0:0004 D=4 D=1 D=802 Q=200 Q=14 C=2

        # crafts
        <- DC D=0 D=90 D=2 D=3 D D=5 D
        [木材配方], 删除                         -> nothing
        删除                                     -> B6 D=3
        [药水配方], [药水配方]                   -> B7 D=5 <- DD D=5 D=0 D=80 D=90 D=-1
        制作                                     -> B8 D=5 <- DD D=5 D=0 D=60 D=90 D=1
        关闭                                     -> nothing
        <- DE me D=50000 D=0 D=2 D=3 D D=5 D D=0
        [药水], 单价=350, 确定, 招牌=代工, 开始  -> BA S=代工; BB D=1 D=5 Q=350
        <- DE me D=50000 D=0 D=0 D=1 D=5 D Q=350
        收摊                                     -> BC
        <- DF D=501 D=80 D=90 Q=50000 D=2 D=3 D Q=120 D=5 D Q=260
        [药水]                                   -> BE D=501 D=5 <- E0 D=501 D=5 D=80 D=90 D=-1
        请他做                                   -> BF D=501 D=5 Q=260
        关闭                                     -> nothing

        # enchanting
        <- 7C D=955
        [短弓]                                   -> D0:004C D=9131 <- FE:0081 D=9131
        [辅助石]                                 -> D0:004D D=9956 D=9131 <- FE:0082 D=9956
        强化                                     -> nothing
        wait                                     -> 5F D=9131 <- 87 D=0 D Q
        [皮甲]                                   -> D0:004C D=9330 <- FE:0081 D=9330
        强化, 取消, wait                         -> D0:004E
        <- FE:0062 D=955 D B20 D=3
        [皮甲], 确定                             -> D0:0035 D=9330
        取消                                     -> D0:0035 D=-1
        <- FE:0074 D=1 D=9131 Q=500
        [短弓], ○ 地 150, 确定                   -> D0:0023 D=9131 D=3
        ○ 地 150, 取消                           -> nothing

        # refining
        <- FE:0051
        [长剑]                                   -> D0:0026 D=9101 <- FE:0053 D=9101 D=101 D
        [生命石]                                 -> D0:0027 D=9101 D=9872
        <- FE:0054 D=9872 D=872 D=213 Q=20 D
        wait                                     -> D0:0028 D=9101 D=9872 D=9213 Q=20 <- FE:0055 D=9213 D Q=20 D D D
        精炼                                     -> nothing
        wait                                     -> D0:0041 D=9101 D=9872 D=9213 Q=20
        关闭                                     -> nothing <- FE:0052
        [短弓]                                   -> D0:0042 D=9131 <- FE:0057 D=9131 D=131 D D Q=800 D
        取消精炼                                 -> nothing
        wait                                     -> D0:0043 D=9131
        取消精炼, 关闭, wait                     -> nothing

        # the bag beside a dialog
        道具                                     -> 14 <- 7C D=955
        道具清单, twice [短弓]                   -> D0:004C D=9131 <- FE:0081 D=9131
        twice [辅助石]                           -> D0:004D D=9956 D=9131 <- 87 D=2 D Q; FE:0062 D=955 D B20 D=3
        道具清单, twice [皮甲], twice [皮甲]     -> D0:0035 D=9330
        取消                                     -> D0:0035 D=-1 <- FE:0051
        道具清单, twice [长剑]                   -> D0:0026 D=9101 <- FE:0053 D=9101 D=101 D
        twice [生命石]                           -> D0:0027 D=9101 D=9872
        关闭                                     -> nothing <- FE:0052
        道具清单, twice [短弓]                   -> D0:0042 D=9131

        # dyes
        <- EE Q=50000 D=3 D D=4 D=600 Q=10 Q=500 D D=6 D=700 Q=10 Q=700 D
        染料 10 个　费用 700                     -> C4 D=6 <- E4 D=6 D=700 Q=10 Q=700 D Q=50000 6*{D C}
        确定                                     -> 6F D=6
        <- E6 Q=50000 D D=1 D=4 D=600 D=5 D D=100 D D
        染料 5 个　费用 100                      -> 71 D=4 <- E7 D=4 D=600 Q=5 Q=100 D=0 Q=50000 6*{C C}
        确定                                     -> 72 D=4

        # skills
        <- 90 D=2 D=2 D=21 D=3 D=9 D=400 D D=22 D=4 D=9 D=650 D
        SP 650                                   -> 73 D=22 D=4 D=2
        学习                                     -> 7C D=22 D=4 D=2; 50 <- 5F D=1 D=0 D=4 D=22 C=0 C
        hides SP 650
        关闭                                     -> nothing <- 5F D=1 D=0 D=103 D=22 C=0 C; 18 me D=1 D=13 D=90000
        技能, [火球], 技能强化                   -> 50; D0:000E D=22 D=103 <- FE:002A D=22 D=103 D D D=2 D=104 D=203
        first +4                                 -> D0:0046 D=0 D=22 D=104 <- FE:005E D=0 D=22 D=104 D=500 D=80 D D=57 D=900 D=0 D=0
        技能强化                                 -> D0:000F D=22 D=104; 50 <- FE:00A7 D=0
        受祝福的技能强化, first +4               -> D0:0046 D=1 D=22 D=104 <- FE:005E D=1 D=22 D=104 D=500 D=80 D D=57 D=900 D=0 D=0
        技能强化                                 -> D0:0032 D=22 D=104; 50 <- FE:00A7 D=0
        +3                                       -> D0:0046 D=3 D=22 D=203 <- FE:005E D=3 D=22 D=203 D=500 D=80 D D=57 D=900 D=0 D=0
        变更路线                                 -> D0:0034 D=22 D=203; 50
        <- 5F D=1 D=0 D=203 D=22 C=0 C
        wait                                     -> D0:000E D=22 D=203
        hides 成功率…, shows 路线…               <- 5F D=0
        hides 路线…                              <- 5F D=1 D=0 D=203 D=22 C=0 C
        关闭, twice [火球]                       -> 39 D=22 D=0 C=0
        强制, twice [火球]                       -> 39 D=22 D=1 C=0

        # pet
        <- B2 D=1 D=77 D=1000001 D=0 here D B12 speeds B12 C C C=0 C=0 C D S=阿黄 D S=阿石 D D D 8*{D} Q Q Q 12*{D} D H C H C D D
        <- B3 H=2 小麦×9 大麦×14; B1
        背包, [大麦], 使用                       -> 94 D=9802
        拿回                                     -> 2C D=9802 Q=14 D=0 <- B4 H=1 H=3 大麦×14
        动作, [收回宠物], wait                   -> 56 D=204 D=0 C=0
        背包, 给宠物…, [魂弹]                    -> 95 D=9463 Q=2000 <- 21 H=1 H=3 魂弹×2000

        # letters to write
        系统, 邮件箱                             -> D0:0067
        写信                                     -> D0:0065
        收件人=小满/货款/请查收, after 附件 0/8… -> D0:0065 <- FE:00B2 D=3 长剑×1 药水×300 铁矿×50
        [长剑], 放入, after [长剑]               -> D0:0065
        [药水], type 40, 放入, [长剑]            -> nothing
        after [药水]                             -> D0:0065
        [铁矿], 取消                             -> nothing
        ☐付款要求, ☑付款要求=5000, [药水], after 附件 0/8… -> D0:0065
        [药水], type 40, 放入, 寄出              -> D0:0066 S=小满 D=1 S=货款 S=请查收 D=1 D=9600 Q=40 Q=5000

        # letters to read
        系统, 邮件箱                             -> D0:0067 <- FE:00AA D D=1 D=35 S=货款 S=小满 D D=900 D D D D=0 D=0 D
        货款                                     -> D0:0069 D=35 <- FE:00AB D=35 D D S=小满 S=货款 S D=1 药水×40 D Q=5000 D D=0
        付款收取                                 -> D0:006A D=35; D0:0069 D=35
        退回                                     -> D0:006B D=35 <- FE:00AB D=36 D=0 D S=小满 S=问候 S D=0 Q=0 D=0 D=0
        删除                                     -> nothing
        确定删除                                 -> D0:0068 D=1 D=36
        寄件箱                                   -> D0:006C <- FE:00AC D D=1 D=37 S=礼物 S=小满 D=0 D=900 D D D
        礼物                                     -> D0:006E D=37 <- FE:00AD D=37 D=0 S=小满 S=礼物 S D=1 药水×40 D Q=0 D=0
        取消寄送                                 -> D0:006F D=37 <- FE:00AD D=38 D=0 S=小满 S=问候 S D=0 Q=0
        删除, 确定删除                           -> D0:006D D=1 D=38

        # questions
        <- F3 D=1510 D=0 D=0 D=501
        取消                                     -> C6 D=1510 D=0 D=501 <- F3 D=1842 D=0 D=0 D=502
        确定                                     -> C6 D=1842 D=1 D=502 <- 39 S=小满 D
        拒绝                                     -> 43 D=0 <- 39 S=小满 D
        同意                                     -> 43 D=1 <- 83 S=小满
        拒绝                                     -> 78 D=0 <- 83 S=小满
        同意                                     -> 78 D=1 <- 2C D S=小满 S=青云
        拒绝                                     -> 27 D=0 <- 2C D S=小满 S=青云
        同意                                     -> 27 D=1 <- BB D S=小满
        取消                                     -> 8D D=0 <- BB D S=小满
        确定                                     -> 8D D=1 <- FE:004C S=小满 D=1
        取消                                     -> D0:001C D=1 D=0 D=0 <- FE:004C S=小满 D=0
        确定                                     -> D0:001C D=0 D=0 D=1 <- FE:00BB D=17 D=501
        取消                                     -> D0:007A D=17 D=0 D=501 <- FE:00BB D=17 D=501
        确定                                     -> D0:007A D=17 D=1 D=501 <- FE:0035 S=小满
        取消                                     -> D0:0030 D=0 <- FE:0035 S=小满
        确定                                     -> D0:0030 D=1 <- FE:001A S=小满
        拒绝                                     -> D0:0007 D=0 <- FE:001A S=小满
        同意                                     -> D0:0007 D=1 <- FE:00BF S=小满 D=2
        不同意                                   -> D0:0079 D=0 <- FE:00BF S=小满 D=2
        同意                                     -> D0:0079 D=1 <- FE:0083 D=9955
        取消                                     -> nothing <- FE:0083 D=9955
        7, 10=游侠, 确定                         -> D0:004F D=6 S=游侠 D=9955 <- FE:00E5 D=0
        请设定二次密码=135790, 确定              -> D0:0095 C=0 S=135790 <- FE:00E5 D=1
        请输入二次密码=135790, 取消              -> nothing <- FE:00E5 D=1
        请输入二次密码=246801, 确定              -> D0:0094 S=246801

        # life and death
        <- 18 me D=6 D=9 D=37 D=10 D=120 D=11 D=15 D=12 D=64 D=33 D=8 D=34 D=51; 00 D=501 7*{D}
        shows 37/120, shows 15/64, shows 8/51, hides 回到村庄
        <- 00 me D D=0 D D=0 D=0 D=0 D=0
        hides 原地复活, 回到城堡                 -> 7D D=2 <- 01 me
        hides 回到城堡                           <- 32 here D me S=阿强 D D D D=20 Q F 6*{D} 4*{D=100} 4*{D} B208 B112 12*{D} speeds 3*{D}
        shows 阿强

        # talk
        say "小满 晚上见                         -> 49 S=晚上见 D=2 S=小满
        say #集合                                -> 49 S=集合 D=3 <- 4A D=501 D=2 S=小满 D=0 S=好
        shows 小满：好
        <- 19 D=501 S=<a~action="bypass~-h~pay">付钱</a>
        付钱                                     -> 23 S=pay <- 19 D=501 S=<a~action="bypass~-h~all">全给</a>
        <- 7B C 8*{S} S=<a~action="bypass~_bbsbuy">购入</a>
        购入                                     -> 23 S=_bbsbuy

        # friends
        <- 75 D=2 D=61 S=大牛 D D D=62 S=二丫 D D
        系统, 好友名单, 二丫, 私讯, 私讯给…=在吗, 送出 -> 6B S=在吗 S=二丫
        删除                                     -> 7A S=二丫
        close, 系统, 更多功能, 邮件联络人        -> D0:0086 <- FE:00D3 D=2 S=大牛 S=二丫
        二丫                                     -> nothing <- FE:00D3 D=2 S=二丫 S=大牛
        删除                                     -> D0:0085 S=二丫

        # party
        <- B9 D=501 H D
        动作, twice [交易]                       -> 1A D=501
        <- 23 D=501 D=33 here D; 48 D=501 D=501 D=2039 D=1 D=0 D=0 here H H=0 here
        twice [协助]                             -> 1F D=33 here C=0 <- B9 D=33 H D; B9 D=501 H D
        twice [推荐]                             -> D0:007E D=501
        twice [驱逐队员]                         -> 45 S=小满
        twice [移交队长]                         -> D0:000C S=小满
        twice [离开队伍]                         -> 44
        twice [队伍决斗]                         -> D0:001B S=小满 D=1
        twice [认输]                             -> D0:0045
        <- 9D D=14 D=9 D D=85 D D S=打狼; FE:0008 D D=2 me S=阿石 D D=20 D D=1 D D=501 S=小满 D D=30 D D=2 D
        ［队员］小满…, 踢出                      -> D0:0009 D=501
        解散                                     -> D0:000A D=14 D=0
        离开                                     -> D0:000B D=14 D=0
        close                                    -> nothing <- FE:0012; FE:0031 S=阿石 D D=9 D=2 S=阿石 me D=4 S=小满 D=501 D=5
        小满 的队伍（5 人）, 踢出                -> D0:002D D=501; D0:0008 S=小满

        # clan
        <- 32 here D me S=阿石 D D D D=20 Q F 6*{D} 4*{D=100} 4*{D} B208 B112 12*{D} speeds 3*{D} D S D=88
        血盟                                     -> 4D <- 5A D=0 D=88 D=0 S=青云 S=阿石 B40 S= B12 D=2 S=阿石 5*{D} D S=大牛 5*{D} D
        大牛, 血盟情报                           -> D0:0016 D=0 S=大牛 <- FE:003E D=0 S=大牛 S= D=6 S=青云 S=
        阶级变更, 新阶级…=4, 确定                -> D0:0015 S=大牛 D=4; D0:0016 D=0 S=大牛 <- FE:003E D=0 S=大牛 S= D=4 S=青云 S=
        称号, 新称号…=先锋, 确定                 -> 0B S=大牛 S=先锋; D0:0016 D=0 S=大牛 <- FE:003E D=0 S=大牛 S=先锋 D=4 S=青云 S=
        阶级变更                                 -> nothing <- FE:003E D=0 S=小满 S= D=6 S=青云 S=
        hides 新阶级（1～9）：                   -> nothing <- FE:003E D=0 S=大牛 S=先锋 D=4 S=青云 S=
        驱逐                                     -> nothing
        确定驱逐？                               -> 29 S=大牛
        权限编辑                                 -> D0:0013 <- FE:003C D=2 D=3 D=0 D=4 D=1
        4阶 1人                                  -> CC D=4 D=1 <- 2A D D D=2
        □ 使用血盟仓库, 应用                     -> CC D=4 D=2 D=10
        宣布战争, 对方血盟名：=黑风, 宣布战争    -> 03 S=黑风
        战争情报                                 -> D0:0017 D=0 D=0; D0:0017 D=0 D=1 <- FE:003F D=0 D D=2 S=黑风 D D S=白沙 D D
        first 撤销                               -> 05 S=黑风; D0:0017 D=0 D=0; D0:0017 D=0 D=1 <- FE:003F D=0 D D=1 S=白沙 D D
        撤销战争, 对方血盟名：=白沙, 撤销战争    -> 05 S=白沙
        徽章管理, 删除血盟徽章                   -> nothing
        确定删除？                               -> 09 D=0
        脱离血盟                                 -> nothing
        确定脱离？                               -> 28

        # sieges
        <- C9 D=3 D=1 D=88 S=青云 S=阿石 D S D D=0 D=1 D=1900000000
        wait                                     -> AB D=3; AC D=3 <- CB 4*{D} D=1 D D=91 S=白沙 S D D D=2 D S S D
        after 选攻城时间：                       -> AF D=3 D=1900000000
        报名攻方                                 -> AD D=3 D=1 D=1; AB D=3; AC D=3
        报名守方                                 -> AD D=3 D=0 D=1; AB D=3; AC D=3
        守方 1, 取消报名                         -> AD D=3 D=0 D=0; AB D=3; AC D=3
        批准                                     -> AE D=3 D=91 D=1; AB D=3; AC D=3 <- CB 4*{D} D=1 D D=91 S=白沙 S D D D=3 D S S D
        撤销                                     -> AE D=3 D=91 D=0; AB D=3; AC D=3
        关闭                                     -> nothing <- FE:0090 D=83 S S S D D D D D=0 D=1 D D=0
        血盟报名                                 -> D0:0057 D=83 D=1 D=1 <- FE:0090 D=83 S S S D D D D D=1 D=1 D D=0
        取消血盟报名                             -> D0:0057 D=83 D=1 D=0
        取消佣兵报名                             -> D0:0057 D=83 D=0 D=0

        # quests and macros
        <- 86 H=2 D=2 D D=3 D; E8 D C C=1 C D=12 S=招呼 S= S= C=3 C=1 C C=3 D=0 C=0 S=你好
        任务, 磨坊的怪声, 详细信息, 放弃任务     -> 62
        确定放弃？                               -> 63 D=3; 62
        系统, 按键宏(Alt+R), 招呼, 编辑, 缩写=呼, 储存 -> CD D=12 S=招呼 S= S=呼 C=3 C=1 C=1 C=3 D=0 C=0 S=你好
        删除                                     -> nothing
        确定删除                                 -> CE D=12

        # travel
        <- FE:0084 D D=9 D=2 D=5 here S=村口 D=4 S= D=8 here S=矿坑 D S=
        动作, twice [自由传送]                   -> D0:0051 D=0
        矿坑, 删除                               -> nothing
        确定删除？                               -> D0:0051 D=3 D=8; D0:0051 D=0
        村口, 改名, 矿坑, 名字=老家/家, 确定     -> D0:0051 D=2 D=5 S=老家 D=4 S=家; D0:0051 D=0
        储存目前位置, 名字=河边/河, 确定         -> D0:0051 D=1 S=河边 D=1 S=河; D0:0051 D=0
        村口, 传送                               -> D0:0051 D=4 D=5 <- FE:009A D D=2 D=2 D=100 D D D D=6 D=150 D D D
        目的地 6…                                -> D0:0038 D=4 D=6

        # a shop while money comes and goods go
        <- FE:00B7 D=0 Q=100 D=31 H=1 药水×0 Q=40; FE:00B7 D=1 H=2 药水×300 Q=3 铁矿×50 Q=5 H=0
        [药水], 数量=12, 确定, 确定              -> 40 D=31 D=1 D=600 Q=12
        出售, [药水], 最多, 确定                 -> nothing <- 21 H=1 H=2 药水×200
        确定                                     -> 37 D=31 D=1 D=9600 D=600 Q=200 <- 21 H=1 H=3 药水×200
        hides [药水]                             <- FE:00B7 D=0 Q=100 D=31 H=1 药水×0 Q=40
        [铁矿], 数量=7, 确定, 确定               -> 37 D=31 D=1 D=9700 D=700 Q=7

        # an exchange that takes the same thing twice
        <- D0 D=44 D D D D=1 D=7 C B26 H=1 H=2 D=101 D H Q=1 H=0 B24 D=700 H Q=30 H=0 B24 D=700 H Q=30 H=0 B24
        交换, shows 材料不够                     -> nothing <- 21 H=1 H=2 铁矿×60
        交换                                     -> B0 D=44 D=7 Q=1 H=0 D=0 D=0 B16

        # the stores of others while money comes and goods go
        <- A1 D=501 D=0 Q=100 D=1 药水×30 Q=45 Q
        [药水], 数量=12, 确定, 购买              -> 83 D=501 D=1 D=9600 Q=12 Q=45
        <- BE D=501 Q D=2 铁矿×1 D=9700 Q=8 Q Q=40 铁矿×1 D=9700 Q=7 Q Q=40
        first [铁矿], 最多, 确定, first [铁矿], 最多, 确定 -> nothing <- 21 H=1 H=2 铁矿×45
        出售                                     -> 9F D=501 D=2 D=9700 D=700 H=0 H=0 Q=40 Q=8 D=9700 D=700 H=0 H=0 Q=5 Q=7

        # the own store while money comes and goods go
        <- BD me Q=10 D=1 铁矿×50 Q=3 D=0
        [铁矿], 数量=40/9, 确定, 开始            -> 9D S=; 9A D=1 D=700 D=0 Q=40 Q=9 B16 <- A0 me D=0 Q D=1 铁矿×50 Q=3 D=1 药水×300 Q=55 Q=20
        [药水], 拿回, [药水], 确定               -> nothing <- 21 H=1 H=2 药水×200
        开始                                     -> 97 S=; 31 D=0 D=1 D=9600 Q=200 Q=20

        # stores of goods while they go
        <- 41 H=1 Q H=1 药水×300 D
        [药水], 全部                             -> nothing <- 21 H=1 H=2 药水×200
        确定                                     -> 3B D=1 D=9600 Q=200
        <- C8 D=1 D=62 S=二丫; D2 D=62 Q D=2 药水×300 D 铁矿×50 D
        [药水], [铁矿]                           -> nothing <- 21 H=2 H=2 药水×100 H=3 铁矿×50
        寄出                                     -> A8 D=62 D=1 D=9600 Q=100

        # a trade while goods go
        <- 14 D=501 H=1 药水×300
        [药水]                                   -> nothing <- 21 H=1 H=2 药水×200
        放入                                     -> 1B D=501 D=9600 Q=200 <- 1A H=1 H D=9600 D=600 Q=150 H H D H B26
        [药水], shows 50                         -> nothing

        # a letter while goods go
        系统, 邮件箱                             -> D0:0067
        写信                                     -> D0:0065
        收件人=小满/货款/请查收, after 附件 0/8… -> D0:0065 <- FE:00B2 D=2 药水×300 铁矿×50
        [药水], 放入, after [药水]               -> D0:0065
        [铁矿], 放入                             -> nothing <- 21 H=2 H=2 药水×200 H=3 铁矿×50
        寄出                                     -> D0:0066 S=小满 D=0 S=货款 S=请查收 D=1 D=9600 Q=200 Q=0

        # the bag while goods go
        道具                                     -> 14
        [药水], 摧毁                             -> nothing <- 21 H=1 H=2 药水×200
        确定                                     -> 60 D=9600 Q=200
        [长剑], 摧毁                             -> nothing <- 21 H=1 H=2 D=9101 D=101 D Q=1 H=0 H H=1 B42
        hides 取消

        # a price that isn't known begins at 1, and one may be 0
        <- A0 me D=0 Q D=1 长剑×1 Q=0 D=1 药水×12 Q=0 Q=45
        [长剑], 确定                             -> nothing
        [药水], 确定, 开始                       -> 97 S=; 31 D=0 D=2 D=9600 Q=12 Q=0 D=9101 Q=1 Q=1

        # a workshop that is left
        <- DE me D D=0 D=2 D=3 D D=5 D D=0
        关闭                                     -> BC <- DE me D D=0 D=2 D=3 D D=5 D D=0
        close                                    -> BC <- 31 here D me S=阿石 B188 B8 D D D speeds B12 S= B16 C C B4 C=5; E1 me S=代工
        <- 31 here D me S=阿石 B188 B8 D D D speeds B12 S= B16 C C B4 C=6; DE me D D=0 D=1 D=3 D D=1 D=5 D Q=350
        [药水], 拿回, [药水], 取消               -> nothing
        关闭                                     -> BA S=代工; BB D=1 D=5 Q=350 <- DE me D D=0 D=1 D=3 D D=1 D=5 D Q=350
        <- DF D=501 D=80 D=90 Q D=1 D=5 D Q=260
        hides 收摊                               -> BA S=代工; BB D=1 D=5 Q=350 <- DF D=501 D=80 D=90 Q D=1 D=5 D Q=260
        关闭                                     -> nothing <- DF D=501 D=80 D=90 Q D=1 D=5 D Q=260
        关闭                                     -> nothing

        # privileges granted
        <- 5A D=0 D=88 D=0 S=青云 S=阿石 B40 S= B12 D=1 S=阿石 5*{D} D
        血盟, 权限编辑                           -> 4D; D0:0013 <- FE:003C D=1 D=4 D=1
        4阶 1人                                  -> CC D=4 D=1 <- 2A D D D=2
        □ 使用血盟仓库, 应用                     -> CC D=4 D=2 D=10
        first 权限编辑, 权限编辑                 -> D0:0013 <- FE:003C D=1 D=4 D=1
        hides 应用
        4阶 1人                                  -> CC D=4 D=1 <- 2A D D D=10
        shows ■ 使用血盟仓库

        # a party member out of sight
        <- 4E D=1 D D=1 D=777 S=远远 8*{D} D D D D D=0; B9 D=777 H D
        动作, twice [驱逐队员]                   -> 45 S=远远
        twice [移交队长]                         -> D0:000C S=远远

        # a target that isn't confirmed yet
        <- B9 D=501 H D; 31 here D D=502 S=小桥 B188 B8 D D D speeds B12 S= B16 C C B5
        say /target 小桥                         -> 1F D=502 here C=0
        say /invite                              -> 42 S=小桥 D=0 <- 62 D=1 D=0; 1F
        say /trade                               -> 1A D=502 <- 05 D=700 D=600 here D=0 Q=1
        say /pickup, say /trade                  -> 1F D=700 here C=0; 1A D=502
        <- 0C D=601 D=1000001 D=1 here 4*{D} speeds 3*{D} C C C C=0; 0C D=602 D=1000001 D=1 here 4*{D} speeds 3*{D} C C C C=0
        say /nexttarget, say /nexttarget         -> 1F D=601 here C=0; 1F D=602 here C=0 <- B9 D=601 H D; 1F
        say /attack                              -> 1F D=602 here C=0 <- 08 D=602
        say /invite, say /trade                  -> nothing

        # a spell goes on only against a target that is confirmed
        <- 5F D=1 D=0 D=1 D=22 C=0 C; 44 D=2 D=2 D=22 D=1 C=0 D=0 D=0; B9 D=501 H D
        <- 0C D=601 D=1000001 D=1 here 4*{D} speeds 3*{D} C C C C=0
        say /nexttarget                          -> 1F D=601 here C=0
        F3, wait, wait                           -> 39 D=22 D=0 C=0 <- B9 D=601 H D
        wait                                     -> 39 D=22 D=0 C=0; 39 D=22 D=0 C=0

        # a macro's skill with force
        <- 5F D=1 D=0 D=1 D=22 C=0 C; E8 D C C=1 C D=12 S=点火 S= S= C=3 C=2 C C=1 D=22 C=0 S=/useskillforce~火球 C C=1 D=22 C=0 S=/useskillstand~火球
        系统, 按键宏(Alt+R), 点火, 执行, wait, wait -> 39 D=22 D=1 C=0; 39 D=22 D=0 C=1

        # a macro takes a sword off, puts it on again, casts and rests, and the server is slow: pressed once more it only casts
        <- 5F D=1 D=0 D=1 D=22 C=0 C; 45 D=2 D=1 D=5 D=9101 B20 D=4 D=7 D=12 D
        <- E8 D C C=1 C D=12 S=换剑 S= S= C=3 C=4 C C=4 D=0 C=5 S=/useshortcut~1~6 C C=4 D=0 C=5 S=/useshortcut~1~6 C C=1 D=22 C=0 S=/useskill~火球 C C=6 D=9 C S
        F8, wait, wait                           -> 19 D=9101 D=0; 19 D=9101 D=0; 39 D=22 D=0 C=0
        F8, wait, wait                           -> 39 D=22 D=0 C=0
        系统, 按键宏(Alt+R), 换剑, 执行, wait, wait -> 39 D=22 D=0 C=0

        # a macro casts with the bow and takes up the sword again, each time, and the server is slow
        <- 5F D=1 D=0 D=1 D=22 C=0 C; 45 D=3 D=1 D=5 D=9101 B20 D=1 D=6 D=9131 B20 D=4 D=7 D=12 D
        <- E8 D C C=1 C D=12 S=弓剑 S= S= C=3 C=3 C C=4 D=0 C=6 S=/useshortcut~1~7 C C=1 D=22 C=0 S=/useskill~火球 C C=4 D=0 C=5 S=/useshortcut~1~6
        F8, wait, wait                           -> 19 D=9131 D=0; 39 D=22 D=0 C=0; 19 D=9101 D=0
        F8, wait, wait                           -> 19 D=9131 D=0; 39 D=22 D=0 C=0; 19 D=9101 D=0

        # the tutorial's page
        <- A6 S=有事找我
        shows 有事找我                           <- A9
        hides 有事找我                           <- 19 D=501 S=你好; A9
        shows 你好

        # a slow server, and a second press
        <- D0 D=44 D D D D=1 D=8 C B26 H H D=600 D H Q H=0 B24 D=710 H Q=6 H=0 B24
        交换                                     -> B0 D=44 D=8 Q=1 H=0 D=0 D=0 B16 <- 4A D=501 D=0 S=小满 D=0 S=好; 18 D=501 D=1 D=9 D=30
        交换                                     -> nothing <- 21 H=1 H=2 木材×74
        交换                                     -> B0 D=44 D=8 Q=1 H=0 D=0 D=0 B16 <- 62 D=1 D=0
        交换                                     -> nothing <- 1F
        交换                                     -> B0 D=44 D=8 Q=1 H=0 D=0 D=0 B16
        取消                                     -> nothing <- DF D=501 D=80 D=90 Q=50000 D=1 D=5 D Q=260
        [药水]                                   -> BE D=501 D=5 <- E0 D=501 D=5 D=80 D=90 D=-1
        请他做                                   -> BF D=501 D=5 Q=260
        请他做, 关闭                             -> nothing <- E9 Q=50000 D=3 H=1 小麦×500 Q=9
        小麦, 数量=25, 买                        -> C5 D=3 D=1 D=801 Q=25
        买                                       -> nothing <- 1F
        买                                       -> C5 D=3 D=1 D=801 Q=25
        关闭                                     -> nothing <- F5 C C C C Q=50000 D=33 H=1 D=330 H H Q=10
        [皮甲], 试穿                             -> C7 D=0 D=33 D=1 D=330
        试穿, 关闭                               -> nothing
        商城                                     -> D0:0089; D0:008A
        <- FE:00D6 D=1 D=42 H=5 D=35 B25
        wait                                     -> D0:008B D=42 <- FE:00D7 D=42 D=35 D=1 D=600 D=10 D D
        [药水], 购买, 确定购买？                 -> D0:008C D=42 D=1
        购买, 购买, 关闭                         -> nothing <- FE:0062 D=955 D B20 D=3
        [皮甲], 确定                             -> D0:0035 D=9330
        [短弓], 确定                             -> nothing <- FE:0061 D=5; 14 D=501 H=2 长剑×1 药水×300
        [药水], 数量=12, 放入                    -> 1B D=501 D=9600 Q=12
        [药水], 数量=12, 放入                    -> nothing <- 1A H=1 H D=9600 D=600 Q=12 H H D H B26
        放入                                     -> 1B D=501 D=9600 Q=12 <- 1C
        道具                                     -> 14
        [药水], 摧毁, 数量=5, 确定               -> 60 D=9600 Q=5
        [药水], 丢下, 数量=5, 确定, 取消         -> nothing
        [铁矿], 摧毁, 数量=7, 确定               -> 60 D=9700 Q=7
        close, 系统, 邮件箱                      -> D0:0067
        写信                                     -> D0:0065
        收件人=小满/货款/请查收, 寄出            -> D0:0066 S=小满 D=0 S=货款 S=请查收 D=0 Q=0
        寄出, 清除, 收件人=大牛/问候/你好        -> nothing <- FE:00B4
        shows 你好                               -> D0:006C
        close                                    -> nothing <- 19 D=501 S=<a~action="bypass~-h~pay">付钱</a><br><a~action="bypass~-h~ask">再问</a>
        付钱                                     -> 23 S=pay <- 2F D=501 D D D here
        付钱                                     -> nothing
        再问                                     -> 23 S=ask <- 1F
        付钱                                     -> 23 S=pay <- 7B C 8*{S} S=<a~action="bypass~_bbsbuy">购入</a>
        购入                                     -> 23 S=_bbsbuy
        购入                                     -> nothing

        # answers that come too late
        <- DF D=501 D=80 D=90 Q=50000 D=2 D=3 D Q=120 D=5 D Q=260
        [木材]                                   -> BE D=501 D=3
        [药水]                                   -> BE D=501 D=5 <- E0 D=501 D=5 D=80 D=90 D=-1; E0 D=501 D=3 D=80 D=90 D=-1
        请他做                                   -> BF D=501 D=5 Q=260
        关闭                                     -> nothing <- DC D=0 D=90 D=2 D=3 D D=5 D
        [木材配方], [木材配方]                   -> B7 D=3
        制作                                     -> nothing
        上一步, [药水配方], [药水配方]           -> B7 D=5 <- DD D=5 D=0 D=80 D=90 D=0; DD D=3 D=0 D=80 D=90 D=0
        制作                                     -> B8 D=5 <- 62 D=1 D=0
        制作                                     -> nothing <- DD D=5 D=0 D=80 D=90 D=0
        制作                                     -> B8 D=5
        关闭                                     -> nothing <- EE Q=50000 D=3 D D=4 D=600 Q=10 Q=500 D D=6 D=700 Q=10 Q=700 D
        染料 10 个　费用 700                     -> C4 D=6
        染料 10 个　费用 500                     -> C4 D=4
        <- E4 D=4 D=600 Q=10 Q=500 D Q=50000 6*{D C}; E4 D=6 D=700 Q=10 Q=700 D Q=50000 6*{D C}
        确定                                     -> 6F D=4 <- FE:0068 C D=17 Q=1000 D=600 长剑×1
        目前最高价…=1250                         -> nothing <- FE:0068 C=0 D=17 Q=10 D=600 药水×1
        出价, 关闭                               -> nothing
        系统, 邮件箱                             -> D0:0067
        <- FE:00AA D D=2 D=35 S=货款 S=小满 D D=900 D D D D=0 D=0 D D=36 S=问候 S=小满 D D=900 D D D D=0 D=0 D
        货款                                     -> D0:0069 D=35
        问候                                     -> D0:0069 D=36
        <- FE:00AB D=36 D D S S=问候 S D=1 药水×40 D Q=5 D D=0; FE:00AB D=35 D D S S=货款 S D=1 药水×40 D Q=900000 D D=0
        付款收取                                 -> D0:006A D=36; D0:0069 D=36
        返回                                     -> nothing <- FE:00AB D=36 D D S S=问候 S D=0 Q=5 D D=0
        写信                                     -> D0:0065
        close, 道具                              -> 14
        [皮甲]                                   -> nothing <- FE:0062 D=955 D B20 D=3
        道具清单, [皮甲]                         -> D0:0035 D=9330

        # lists that come again after a deal
        <- D0 D=44 D D D D=2 D=7 C B26 H H D=101 D H Q H=0 B24 D=700 H Q=5 H=0 B24 D=8 C B26 H H D=600 D H Q H=0 B24 D=710 H Q=6 H=0 B24
        [药水], +1, 交换                         -> B0 D=44 D=8 Q=2 H=0 D=0 D=0 B16 <- 21 H=1 H=2 木材×68
        <- D0 D=44 D D=0 D D=1 D=7 C B26 H H D=101 D H Q H=0 B24 D=700 H Q=5 H=0 B24
        <- D0 D=44 D=2 D D D=1 D=8 C B26 H H D=600 D H Q H=0 B24 D=710 H Q=6 H=0 B24
        交换                                     -> B0 D=44 D=8 Q=2 H=0 D=0 D=0 B16 <- 21 H=1 H=2 木材×56
        <- D0 D=44 D D D D=2 D=7 C B26 H H D=101 D H Q H=0 B24 D=700 H Q=5 H=0 B24 D=8 C B26 H H D=600 D H Q H=0 B24 D=710 H Q=7 H=0 B24
        交换, shows 先选左边的物品               -> nothing

        # lists that come because they were asked for, or because the server wants it
        <- 90 D=2 D=2 D=21 D=3 D=9 D=400 D D=22 D=4 D=9 D=650 D
        SP 650                                   -> 73 D=22 D=4 D=2
        学习                                     -> 7C D=22 D=4 D=2; 50 <- 94; 90 D=2 D=1 D=21 D=3 D=9 D=400 D
        关闭                                     -> nothing <- FE:00B7 D=0 Q=50000 D=31 H=1 药水×0 Q=40
        [药水], 数量=12, 确定, 确定              -> 40 D=31 D=1 D=600 Q=12 <- 62 D=1 D=0
        取消                                     -> nothing
        say /target 小满                         -> 1F D=501 here C=0 <- FE:00B7 D=0 Q=50000 D=31 H=1 药水×0 Q=40
        shows 购买清单, 取消                     <- FE:0068 C=0 D=17 Q=1000 D=600 长剑×1
        关闭                                     <- FE:0068 C=0 D=17 Q=1250 D=600 长剑×1
        hides 出价                               <- 19 D=501 S=<a~action="bypass~-h~lots">拍卖</a>
        拍卖                                     -> 23 S=lots <- FE:0068 C=0 D=17 Q=1250 D=600 长剑×1
        shows 出价, 关闭                         <- FE:0068 C=1 D=17 Q=1500 D=600 长剑×1
        shows 出价

        # a board that is slow
        <- 7B C=1 8*{S} S=<a~action="bypass~_bbsbuy">付钱</a>
        商店, 传送, 商店                         -> 23 S=_bbsgetfav; 23 S=_bbsloc; 23 S=_bbsgetfav
        付钱                                     -> 23 S=_bbsbuy <- 7B C=1 8*{S} S=<a~action="bypass~_bbsbuy">付钱</a>
        付钱                                     -> nothing <- 7B C=1 8*{S} S=传送; 7B C=1 8*{S} S=商店<a~action="bypass~_bbsbuy">付钱</a>
        付钱                                     -> nothing <- 1F
        付钱                                     -> 23 S=_bbsbuy
        close, 随身, 随身                        -> 23 S=shadowmall~home

        # a shop that is slow
        <- FE:00B7 D=0 Q=50000 D=31 H=2 长剑×0 Q=900 药水×0 Q=40; FE:00B7 D=1 H=1 铁矿×50 Q=5 H=0
        [药水], 数量=12, 确定, 确定              -> 40 D=31 D=1 D=600 Q=12
        [药水], 数量=12, 确定, 确定              -> nothing <- 1F
        确定                                     -> 40 D=31 D=1 D=600 Q=12
        出售, [铁矿], 数量=7, 确定, 确定         -> nothing <- 21 H=1 H=2 药水×312
        确定                                     -> 37 D=31 D=1 D=9700 D=700 Q=7

        # two things asked for, and an answer to neither
        道具                                     -> 14
        [药水], 摧毁, 数量=5, 确定               -> 60 D=9600 Q=5
        [铁矿], 摧毁, 数量=7, 确定               -> 60 D=9700 Q=7 <- 21 H=1 H=2 魂弹×1999
        [药水], 摧毁, 数量=5, 确定, 取消         -> nothing <- 21 H=1 H=2 铁矿×43
        [药水], 摧毁, 数量=5, 确定, 取消         -> nothing
        [铁矿], 摧毁, 数量=7, 确定               -> 60 D=9700 Q=7
        close                                    -> nothing
        <- 19 D=501 S=<a~action="bypass~-h~pay">付钱</a><br><a~action="bypass~-h~ask">再问</a>
        付钱                                     -> 23 S=pay
        再问                                     -> 23 S=ask <- 6A D=5 D=0; 89 D=5 S=青云 S=
        付钱                                     -> nothing <- 1F
        付钱                                     -> 23 S=pay

        # a skill that is enchanted late
        <- 5F D=1 D=0 D=103 D=22 C=0 C; 18 me D=1 D=13 D=90000
        技能, [火球], 技能强化                   -> 50; D0:000E D=22 D=103 <- FE:002A D=22 D=103 D D D=2 D=104 D=203
        first +4                                 -> D0:0046 D=0 D=22 D=104 <- FE:005E D=0 D=22 D=104 D=500 D=80 D D=57 D=900 D=0 D=0
        受祝福的技能强化, 技能强化               -> D0:0046 D=1 D=22 D=104 <- FE:005E D=1 D=22 D=104 D=500 D=80 D D=57 D=900 D=0 D=0
        技能强化                                 -> D0:0032 D=22 D=104; 50
        first +4, 技能强化                       -> D0:0046 D=1 D=22 D=104 <- FE:00A7 D=0
        技能强化                                 -> D0:0032 D=22 D=104; 50

        # a letter of which the bag hears first
        系统, 邮件箱                             -> D0:0067
        写信                                     -> D0:0065
        收件人=小满/货款/请查收, after 附件 0/8… -> D0:0065 <- FE:00B2 D=2 药水×300 铁矿×50
        [药水], 药水=290, 放入                   -> nothing
        寄出                                     -> D0:0066 S=小满 D=0 S=货款 S=请查收 D=1 D=9600 Q=290 Q=0
        收件人=大牛/问候/你好                    -> nothing <- 21 H=1 H=2 药水×10
        shows 附件 1/8…                          <- FE:00B4
        shows 附件 0/8…                          -> D0:006C

        # a server that leaves things unsaid
        <- F9 D=0 D=2 7*{D=0}; 5F D=1 D=1 D=47 D=4270 C=0 C=0
        shows [负重], shows 47                   <- F9 9*{D=0}
        hides [负重]                             <- 5F D=1 D=1 D=47 D=4270 C=0 C=0
        shows [负重]

        # the privileges of two grades, and late answers
        <- 5A D=0 D=88 D=0 S=青云 S=阿石 B40 S= B12 D=1 S=阿石 5*{D} D
        血盟, 权限编辑                           -> 4D; D0:0013 <- FE:003C D=2 D=4 D=1 D=5 D=2
        4阶 1人                                  -> CC D=4 D=1
        5阶 2人                                  -> CC D=5 D=1 <- 2A D D D=10
        应用                                     -> nothing <- 2A D D D=2
        应用                                     -> CC D=5 D=2 D=2
        """;
}
