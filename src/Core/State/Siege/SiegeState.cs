namespace Zq.State.Siege;

public sealed class SiegeState
{
    /// <summary>Castles 1 to 9 and fortresses 101 to 121. A territory has the id of its castle plus 80.</summary>
    public static readonly IReadOnlyDictionary<int, string> Names = new Dictionary<int, string>
    {
        [1] = "望潮城", [2] = "鹿鸣城", [3] = "镜湖城", [4] = "赤岩城", [5] = "云峡城",
        [6] = "霜川城", [7] = "古柏城", [8] = "落霞城", [9] = "惊雷城",

        [101] = "东滩要塞", [102] = "黑礁要塞", [103] = "芦花要塞", [104] = "风车要塞", [105] = "青麦要塞",
        [106] = "桥头要塞", [107] = "松涛要塞", [108] = "狼烟要塞", [109] = "苔石要塞", [110] = "断崖要塞",
        [111] = "山口要塞", [112] = "飞鹰要塞", [113] = "寒潭要塞", [114] = "月影要塞", [115] = "枫林要塞",
        [116] = "火尾要塞", [117] = "灰烬要塞", [118] = "白沙要塞", [119] = "断铃要塞", [120] = "花海要塞",
        [121] = "万灯要塞",
    };

    public static string Castle(int id) => Names.GetValueOrDefault(id) ?? $"城 {id}";
    public static string Fort(int id) => Names.GetValueOrDefault(id) ?? $"要塞 {id}";
}
