/*
 * Builds the sample world's item list once, when Items is first used, and looks items up by id.
 * FromServers turns the catalog's wares into items; Make generates weapons, armour and
 * accessories, then adds tempered copies, the Goods text, dyes and blueprints, in an order that
 * lets later steps search what earlier ones added. All joins both lists and keeps the first item
 * for each id, and ById indexes the result for Get. Static fields initialise in textual order, so
 * the tables that All draws on must stay above it, and ById below.
 */
namespace Zq.Sandbox.Data;

/// <summary>
/// Names and order both matter. Goods headers are parsed into these names, and Icon lower-cases the
/// ones it has no case for into picture names, so a rename reaches the text table and the pictures.
/// IsWeapon and ArmorSets rely on the order.
/// </summary>
public enum ItemKind
{
    Money,
    /// <summary>
    /// Sword and FishingRod are the ends that IsWeapon tests, so a new weapon kind belongs between
    /// them and other kinds belong outside.
    /// </summary>
    Sword, GreatSword, Blunt, Staff, Wand, Dagger, Bow, Crossbow, Spear, DualSwords, Fists, Rapier, FishingRod,
    /// <summary>
    /// Each armour family is five kinds in the order body, legs, head, hands, feet, the same as its
    /// Parts in Armor. ArmorSets adds the place to the first kind: Plate + 3 is Gauntlets, Robe + 3
    /// is Mitts.
    /// </summary>
    Plate, PlateLegs, Helmet, Gauntlets, PlateBoots,
    Jacket, Trousers, Cap, Gloves, Boots,
    Robe, Skirt, Circlet, Mitts, Shoes,
    Shield, Sigil, Necklace, Earring, Ring, Shirt, Belt, Cloak, Bracelet, Talisman, HairOrnament,
    SoulShot, SpiritShot, Arrow, Bolt,
    Potion, Scroll, WeaponScroll, ArmorScroll, Book, Blueprint, Dye,
    Ore, Wood, Cloth, Leather, Bone, Herb, Crystal, Gem, LifeStone, ElementStone,
    Seed, Crop, Bait, Fish, PetFood, PetWhistle, PetGear,
    Letter, Keepsake, Key, Ticket, GiftBox
}

/// <summary>
/// The values 0 to 5 double as the place of a name in the equipment tables, so place 3 is grade B.
/// The letters must also match the ones that Goods puts before 级.
/// </summary>
public enum Grade { None, D, C, B, A, S }

/// <summary>
/// Add is the additional name, empty for plain equipment, and gets its own column in the itemname
/// table. Icon is a full picture name such as Icon.sword_i01.
/// </summary>
public sealed record Item(int Id, string Name, string Add, ItemKind Kind, Grade Grade, string Icon)
{
    /// <summary>
    /// Compares enum positions with both ends included: a fishing rod counts as a weapon, a shield
    /// does not.
    /// </summary>
    public bool IsWeapon => Kind is >= ItemKind.Sword and <= ItemKind.FishingRod;
}

/// <summary>Everything that can lie in a bag. Equipment is a table of kinds and grades; the rest is written out.</summary>
public static class Items
{
    public const int Money = Catalog.Money;

    /// <summary>Weapon ids: 100 + 10 × row + grade.</summary>
    private static readonly (ItemKind Kind, string[] Names)[] Weapons =
    [
        (ItemKind.Sword, ["行商短剑", "青锋剑", "霜痕剑", "流泉剑", "曜日剑", "天问剑"]),
        (ItemKind.GreatSword, ["厚背大剑", "断桥大剑", "裂石巨剑", "沉江巨剑", "焚城巨剑", "开天巨剑"]),
        (ItemKind.Blunt, ["枣木棍", "铆钉锤", "震山锤", "碎星锤", "怒雷锤", "镇世锤"]),
        (ItemKind.Staff, ["柳枝长杖", "潮纹长杖", "赤珀长杖", "星盘长杖", "凤羽长杖", "太虚长杖"]),
        (ItemKind.Wand, ["芦管短杖", "萤石短杖", "月牙短杖", "霜晶短杖", "灵蛟短杖", "混元短杖"]),
        (ItemKind.Dagger, ["削皮小刀", "柳叶匕", "蛇牙匕", "无声匕", "夜枭匕", "寂灭匕"]),
        (ItemKind.Bow, ["猎户短弓", "桑木长弓", "鹰骨弓", "追云弓", "落日弓", "贯星弓"]),
        (ItemKind.Crossbow, ["民兵手弩", "铁臂弩", "连机弩", "破甲弩", "雷机弩", "诛邪弩"]),
        (ItemKind.Spear, ["铁尖长枪", "巡城枪", "龙须枪", "破阵枪", "惊涛枪", "吞云枪"]),
        (ItemKind.DualSwords, ["樵夫双刀", "双燕剑", "鸳鸯剑", "分水双剑", "昼夜双剑", "阴阳双剑"]),
        (ItemKind.Fists, ["缠布拳套", "铁指虎", "狼爪拳套", "熊罴拳套", "风雷拳套", "天罡拳套"]),
        (ItemKind.Rapier, ["细铁剑", "荆棘细剑", "白鹭细剑", "飞虹细剑", "霜翎细剑", "无双细剑"]),
    ];

    /// <summary>Armour ids: 300 + 30 × grade + 10 × row + place in the row.</summary>
    private static readonly (ItemKind First, string[] Parts, string[] Sets)[] Armor =
    [
        (ItemKind.Plate, ["胸甲", "腿甲", "头盔", "护手", "战靴"], ["旧铁", "铁棘", "玄铁", "山岳", "麒麟", "天阙"]),
        (ItemKind.Jacket, ["皮甲", "皮裤", "皮帽", "手套", "软靴"], ["鞣皮", "林鹿", "雨燕", "夜隼", "苍狼", "无相"]),
        (ItemKind.Robe, ["法袍", "长裾", "额冠", "丝手套", "法靴"], ["粗布", "潮汐", "萤光", "霜华", "凤栖", "星河"]),
    ];

    /// <summary>Ids: 480 + 10 × row + grade.</summary>
    private static readonly (ItemKind Kind, string[] Names)[] Accessories =
    [
        (ItemKind.Shield, ["木板盾", "铜面盾", "玄铁盾", "山岳盾", "麒麟盾", "天阙盾"]),
        (ItemKind.Sigil, ["麦秆护符", "潮汐法印", "萤光法印", "霜华法印", "凤栖法印", "星河法印"]),
        (ItemKind.Necklace, ["贝壳项链", "银鱼项链", "琥珀项链", "霜泪项链", "龙睛项链", "星辰项链"]),
        (ItemKind.Earring, ["铜丝耳环", "银鱼耳环", "琥珀耳环", "霜泪耳环", "龙睛耳环", "星辰耳环"]),
        (ItemKind.Ring, ["草编戒指", "银鱼戒指", "琥珀戒指", "霜泪戒指", "龙睛戒指", "星辰戒指"]),
        (ItemKind.Belt, ["麻绳腰带", "扣皮腰带", "镶铜腰带", "锁纹腰带", "金蟒腰带", "云纹腰带"]),
        (ItemKind.Cloak, ["挡雨斗篷", "渔人斗篷", "守夜斗篷", "霜狐斗篷", "赤鸾斗篷", "天河斗篷"]),
    ];

    /// <summary>
    /// A header is an ItemKind name, spelled exactly. A row is id, name and, if there is one, the
    /// additional name, which also sets the grade when it is a grade letter followed by 级. Ids must
    /// keep clear of the generated ranges: weapons 100 to 215, armour 300 to 474, accessories 480
    /// to 545, dyes 801 to 836.
    /// </summary>
    private const string Goods = """
        [FishingRod]
        240|竹钓竿
        241|藤钓竿
        242|铁木钓竿
        [Shirt]
        560|麻布内衫
        561|丝绸内衫|护心
        562|节庆礼服|时装
        [Bracelet]
        570|船员手环
        571|守灯人手环|三格
        [Talisman]
        575|疾行护身牌|一时
        576|铁骨护身牌|一时
        577|清心护身牌|一时
        578|开运护身牌|一日
        [HairOrnament]
        580|海棠发簪
        581|猫耳头巾
        582|独眼罩
        583|狐面面具
        584|稻草帽
        585|银叶头环
        586|节庆灯笼帽
        587|羽毛冠|七日

        [Potion]
        600|疗伤药水
        601|浓缩疗伤药水
        602|续命药水
        603|清泉药水
        604|浓缩清泉药水
        605|解毒药水
        606|浓缩解毒药水
        607|止血散
        608|疾步药水
        609|急攻药水
        610|静思药水
        611|壮胆米酒
        612|灯塔鱼汤|热
        613|龙血药水
        614|复神药水
        615|隐息药水
        [Scroll]
        630|归途卷轴
        631|归途卷轴|说话之岛村庄
        632|归途卷轴|鹿隐村
        633|归途卷轴|血盟根据地
        634|归途卷轴|城堡
        635|急用归途卷轴
        636|唤魂卷轴
        637|宠物唤魂卷轴
        638|铁壁卷轴
        639|勇力卷轴
        640|明目卷轴
        641|疾风卷轴
        642|护法卷轴
        643|忘忧卷轴|重置属性
        [WeaponScroll]
        650|武器淬炼卷轴|D级
        651|武器淬炼卷轴|C级
        652|武器淬炼卷轴|B级
        653|武器淬炼卷轴|A级
        654|武器淬炼卷轴|S级
        655|祥云武器淬炼卷轴|D级
        656|祥云武器淬炼卷轴|C级
        657|祥云武器淬炼卷轴|B级
        658|祥云武器淬炼卷轴|A级
        659|祥云武器淬炼卷轴|S级
        [ArmorScroll]
        660|防具淬炼卷轴|D级
        661|防具淬炼卷轴|C级
        662|防具淬炼卷轴|B级
        663|防具淬炼卷轴|A级
        664|防具淬炼卷轴|S级
        665|祥云防具淬炼卷轴|D级
        666|祥云防具淬炼卷轴|C级
        667|祥云防具淬炼卷轴|B级
        668|祥云防具淬炼卷轴|A级
        669|祥云防具淬炼卷轴|S级

        [Ore]
        700|生铁矿
        701|精铁锭
        702|银砂
        703|玄铁锭
        704|陨铁碎片
        705|火山煤
        [Wood]
        710|柳木条
        711|桑木板
        712|雷击木
        [Cloth]
        715|麻线
        716|粗布匹
        717|蚕丝
        718|月光绸
        [Leather]
        720|兽皮
        721|鞣制皮革
        722|蛟皮
        [Bone]
        725|兽骨
        726|骨粉
        727|鹰羽
        728|蛇牙
        [Herb]
        730|艾草
        731|海星草
        732|夜光菇
        733|火绒花
        [Crystal]
        740|结晶|D级
        741|结晶|C级
        742|结晶|B级
        743|结晶|A级
        744|结晶|S级
        [Gem]
        745|萤火宝石|D级
        746|萤火宝石|C级
        747|萤火宝石|B级
        748|萤火宝石|A级
        749|萤火宝石|S级
        [LifeStone]
        750|生命石|初级
        751|生命石|中级
        752|生命石|高级
        753|生命石|顶级
        754|祥云石|淬炼辅助
        [ElementStone]
        760|火之砂
        761|水之砂
        762|风之砂
        763|地之砂
        764|圣之砂
        765|暗之砂
        766|火之晶
        767|水之晶
        768|风之晶
        769|地之晶
        770|圣之晶
        771|暗之晶

        [Keepsake]
        900|折断的船桨
        901|狼王的项圈
        902|磨坊主的齿轮
        903|褪色的合影
        904|石阵拓片
        905|灯塔备用镜片
        906|沉船金币
        907|祖父的烟斗
        908|神庙香灰
        909|瀑布水晶
        [Letter]
        910|给守灯人的信
        911|村长的委任状
        912|匿名警告信
        913|采药清单
        914|旧海图|残页
        [Key]
        920|遗迹石钥匙
        921|地窖钥匙
        922|神社铃铛

        [Arrow]
        930|木箭
        931|铁箭|D级
        932|银箭|C级
        933|破甲箭|B级
        934|雷羽箭|A级
        935|星芒箭|S级
        [Bolt]
        936|木弩矢
        937|铁弩矢|D级
        938|银弩矢|C级
        939|破甲弩矢|B级
        940|雷羽弩矢|A级
        941|星芒弩矢|S级
        [Seed]
        950|青麦种子
        951|甜薯种子
        952|紫茄种子
        953|海椒种子
        954|蜜瓜种子
        955|棉花种子
        [Crop]
        960|青麦
        961|甜薯
        962|紫茄
        963|海椒
        964|蜜瓜
        965|棉花
        [Bait]
        970|蚯蚓鱼饵
        971|虾泥鱼饵
        972|夜光鱼饵
        [Fish]
        975|银鳞鱼
        976|肥头鲶
        977|跃浪鲷
        978|灯笼鱼
        979|装着东西的瓶子
        [PetFood]
        980|幼兽奶糕
        981|风干肉条
        982|山羊草料
        [PetWhistle]
        985|灰狼哨子
        986|山羊铃
        987|小蛟蛋
        988|信鸽哨子
        [PetGear]
        990|狼牙套
        991|兽用皮甲
        992|山羊鞍具
        [Book]
        1020|武技入门
        1021|吐纳心得
        1022|火法残卷
        1023|水法残卷
        1024|祝祷文集
        1025|血盟纪要
        [Ticket]
        1040|说话之岛船票
        1041|飞艇登船证
        1042|赛兽投注单
        1043|竞技场战券
        1044|商城代金券
        1045|更名凭证
        1046|称号染料
        [GiftBox]
        1060|新人礼盒
        1061|节庆礼盒
        1062|守灯人的谢礼
        1063|每日签到礼盒

        [SoulShot]
        1463|灵魂弹|D级
        1464|灵魂弹|C级
        1465|灵魂弹|B级
        1466|灵魂弹|A级
        1467|灵魂弹|S级
        5789|灵魂弹|新人用
        6645|宠物灵魂弹
        20332|宠物灵魂弹|大型
        [SpiritShot]
        2510|魔灵弹|D级
        2511|魔灵弹|C级
        2512|魔灵弹|B级
        2513|魔灵弹|A级
        2514|魔灵弹|S级
        3947|祥云魔灵弹
        3948|祥云魔灵弹|D级
        3949|祥云魔灵弹|C级
        3950|祥云魔灵弹|B级
        3951|祥云魔灵弹|A级
        3952|祥云魔灵弹|S级
        5790|魔灵弹|新人用
        6646|宠物魔灵弹
        6647|宠物祥云魔灵弹
        20333|宠物魔灵弹|大型
        20334|宠物祥云魔灵弹|大型
        """;

    /// <summary>Equipment with an additional name: a tempered copy of a weapon, by its id.</summary>
    private static readonly (int Id, int Weapon, string Add)[] Tempered =
    [
        (260, 103, "疾速"), (261, 103, "沉重"), (262, 113, "破势"), (263, 133, "清明"), (264, 143, "聚灵"), (265, 153, "无影"),
        (266, 163, "远望"), (267, 104, "疾速"), (268, 134, "清明"), (269, 164, "远望"), (270, 194, "轮转"), (271, 105, "天命"),
    ];

    /// <summary>What the things of the stand-in servers look like.</summary>
    private static readonly Dictionary<int, ItemKind> Looks = new()
    {
        [Money] = ItemKind.Money, [1835] = ItemKind.SoulShot, [2509] = ItemKind.SpiritShot,
        [1003] = ItemKind.GreatSword, [1004] = ItemKind.Staff, [1005] = ItemKind.Bow, [1006] = ItemKind.Dagger, [1011] = ItemKind.Shield,
        [1101] = ItemKind.Cap, [1103] = ItemKind.Trousers, [1104] = ItemKind.Gloves, [1105] = ItemKind.Boots,
        [1112] = ItemKind.Plate, [1113] = ItemKind.PlateLegs, [1121] = ItemKind.Robe,
        [1201] = ItemKind.Earring, [1203] = ItemKind.Necklace,
        [1303] = ItemKind.Scroll, [1304] = ItemKind.WeaponScroll, [1305] = ItemKind.LifeStone,
        [1401] = ItemKind.LifeStone, [1402] = ItemKind.Gem, [1403] = ItemKind.ElementStone,
        [1501] = ItemKind.Ore, [1502] = ItemKind.Leather, [1503] = ItemKind.Wood, [1601] = ItemKind.Letter,
    };

    /// <summary>What tells their potions and stones apart in the bag.</summary>
    private static readonly Dictionary<int, int> Colourings = new() { [1301] = 6, [1302] = 2, [1305] = 5, [1401] = 4, [1402] = 2, [1403] = 6 };

    /// <summary>The catalog of the servers comes first: what they hand out is called as they call it.</summary>
    public static readonly Item[] All = [.. FromServers().Concat(Make()).DistinctBy(item => item.Id)];

    /// <summary>
    /// ToDictionary throws on a repeated id, but All has already dropped repeats with DistinctBy.
    /// </summary>
    private static readonly Dictionary<int, Item> ById = All.ToDictionary(item => item.Id);

    /// <summary>
    /// Throws KeyNotFoundException for an id that is not in All; Ware.Row passes through here too.
    /// </summary>
    public static Item Get(int id) => ById[id];

    /// <summary>
    /// Server items carry neither a grade nor an additional name. Their kind serves the picture and
    /// IsWeapon.
    /// </summary>
    private static IEnumerable<Item> FromServers() => Catalog.Items.Select(item =>
    {
        // An entry in Looks wins over the item's class. Ware 1001 has none and is a Weapon, so it
        // becomes a Sword; 1003 is listed and becomes a GreatSword. The last case takes in Money
        // and Other, though the coin itself is listed in Looks.
        var kind = Looks.GetValueOrDefault(item.Id, item.Class switch
        {
            ItemClass.Weapon => ItemKind.Sword,
            ItemClass.Armour => ItemKind.Jacket,
            ItemClass.Jewel => ItemKind.Ring,
            ItemClass.Quest => ItemKind.Keepsake,
            _ => ItemKind.Potion
        });
        // An id missing from Colourings gets 0, the first colouring.
        return new Item(item.Id, item.Name, "", kind, Grade.None, Icon(kind, Colourings.GetValueOrDefault(item.Id)));
    });

    /// <summary>
    /// Order matters here: tempered weapons and blueprints look up their source in the list built
    /// so far. An id used twice raises no error, because All later keeps only the first item that
    /// has it.
    /// </summary>
    private static List<Item> Make()
    {
        // The spreads run the lazy generators to the end at once, so the list is complete before
        // the first lookup.
        List<Item> items = [.. Graded(Weapons, 100), .. ArmorSets(), .. Graded(Accessories, 480)];
        // The copy keeps name, kind, grade and icon, and changes only id and additional name: 260
        // is weapon 103, a grade B sword, with 疾速 added. An unknown weapon id would make Find
        // return null and the copy throw.
        foreach (var (id, weapon, add) in Tempered) items.Add(items.Find(item => item.Id == weapon)! with { Id = id, Add = add });
        foreach (var row in Sheet.Read(Goods))
        {
            // Case-sensitive; a header that is no ItemKind name throws and stops the whole list
            // from being built.
            var kind = Enum.Parse<ItemKind>(row.Section[0]);
            // D级 loses its last character and parses as grade D. 初级 on a life stone also ends in
            // 级, but 初 is no grade, so the item gets None, as do rows with another additional name
            // or none.
            var grade = row[1].EndsWith('级') && Enum.TryParse<Grade>(row[1][..^1], out var named) ? named : Grade.None;
            // Gift boxes share one fixed picture, whose name does not follow the pattern that Icon
            // builds. Other goods take turns through four colourings by their row index.
            var icon = kind == ItemKind.GiftBox ? "Icon.etc_gift_box_i00" : Icon(kind, row.Index % 4);
            items.Add(new Item(row.Id, row[0], row[1], kind, grade, icon));
        }
        // The colouring is the number of the raised ability, so the three strengths of a pattern
        // look the same in the bag. This is the picture of the dye item, not the henna picture in
        // Dye.Icon.
        foreach (var dye in Dyes.All)
            items.Add(new Item(dye.Item, dye.Name + "染料", dye.Effect, ItemKind.Dye, Grade.None, Icon(ItemKind.Dye, dye.Up)));
        // Blueprints come last so that a product may be any item added above.
        foreach (var craft in Crafts.All)
        {
            // Searches only this list: a product known solely from Catalog.Items would not be
            // found, and reading its name would throw.
            var product = items.Find(item => item.Id == craft.Product)!;
            var name = "图纸：" + product.Name;
            // The blueprint itself has no grade, but its colouring shows the product's: None and D
            // give 0, C and B give 1, A and S give 2.
            items.Add(new Item(craft.Book, name, product.Add, ItemKind.Blueprint, Grade.None, Icon(ItemKind.Blueprint, (int)product.Grade / 2)));
        }
        return items;
    }

    /// <summary>
    /// Yields six items per row, so each row needs at least six names. With first = 480, row 4 and
    /// grade 3 give 523, the grade B ring. Rows lie ten ids apart, so a fifteenth weapon row would
    /// start at 240 and run into the fishing rods.
    /// </summary>
    private static IEnumerable<Item> Graded((ItemKind Kind, string[] Names)[] rows, int first)
    {
        for (var row = 0; row < rows.Length; row++)
            for (var grade = 0; grade < 6; grade++)
                yield return Equipment(first + row * 10 + grade, rows[row].Names[grade], rows[row].Kind, grade);
    }

    /// <summary>
    /// Joins the set name of the grade to the part name: grade 1, row 1, part 2 is id 342, 林鹿皮帽, of
    /// kind Jacket + 2, which is Cap.
    /// </summary>
    private static IEnumerable<Item> ArmorSets()
    {
        // Three rows of ten ids fill the 30 ids of a grade. A fourth row would start on the next
        // grade's first id (300 + 30 = 330), so adding one means widening the step.
        for (var grade = 0; grade < 6; grade++)
            for (var row = 0; row < Armor.Length; row++)
                for (var part = 0; part < 5; part++)
                    yield return Equipment(300 + grade * 30 + row * 10 + part, Armor[row].Sets[grade] + Armor[row].Parts[part], Armor[row].First + part, grade);
    }

    /// <summary>
    /// Halving the grade as an integer gives each pair of grades one colouring: 0 and 1 get 0, 2
    /// and 3 get 1, 4 and 5 get 2.
    /// </summary>
    private static Item Equipment(int id, string name, ItemKind kind, int grade) =>
        new(id, name, "", kind, (Grade)grade, Icon(kind, grade / 2));

    /// <summary>Kinds that look alike share a picture, in a few colourings.</summary>
    private static string Icon(ItemKind kind, int colouring)
    {
        // The cases fold a kind into the motif of another: Circlet joins Cap, and Mitts joins
        // Gloves, which reaches "gloves" through the last case. A new kind without a case needs a
        // picture under its own lower-case name.
        var motif = kind switch
        {
            ItemKind.PlateLegs or ItemKind.Trousers or ItemKind.Skirt => "legs",
            ItemKind.Gauntlets or ItemKind.Mitts => "gloves",
            ItemKind.PlateBoots or ItemKind.Shoes => "boots",
            ItemKind.Circlet => "cap",
            ItemKind.Sigil => "talisman",
            ItemKind.Bolt => "arrow",
            ItemKind.LifeStone or ItemKind.ElementStone => "gem",
            ItemKind.PetWhistle or ItemKind.PetGear or ItemKind.PetFood => "pet",
            _ => kind.ToString().ToLowerInvariant()
        };
        // Two digits for the colouring: Trousers with 1 give Icon.legs_i01.
        return $"Icon.{motif}_i{colouring:00}";
    }
}
