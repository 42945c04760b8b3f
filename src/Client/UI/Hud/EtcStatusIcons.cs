using Zq.Engine;
using Zq.State.Status;
using Zq.UI.Common;

namespace Zq.UI.Hud;

/// <summary>A row of small icons under the own status box. The penalties are the party window's to show.</summary>
public sealed class EtcStatusIcons
{
    /// <summary>The skills whose icons picture the states.</summary>
    public const int IcoCharge = 50, IcoSoul = 467, IcoCharm = 5041, IcoWeight = EtcStatus.WeightSkill, IcoWeapon = EtcStatus.WeaponSkill,
        IcoArmor = EtcStatus.ArmorSkill, IcoDeath = EtcStatus.DeathSkill;

    private const float Pitch = 22;

    public Func<int, string> SkillIcon = _ => "";

    /// <summary>Pixels of the box that the row hangs under.</summary>
    public Rect Under;

    /// <summary>Pixels of a frame that is drawn over the row; where it would hide the icons, they stand beside it.</summary>
    public Rect Avoid;

    public void Draw(EtcStatus? status)
    {
        if (status == null || Under.W <= 0) return;
        var next = new Rect(Under.X / ZqGui.S, Under.Bottom / ZqGui.S + 2, 20, 20);
        var frame = ZqGui.Units(Avoid);
        if (frame.Intersect(next with { W = 5 * Pitch }) is { W: > 0, H: > 0 }) next = next with { X = frame.Right + 4 };
        if (status.Charges > 0) Icon(ref next, IcoCharge, "气", "气力", Texts.Of($"第 {status.Charges} 阶段"), status.Charges);
        if (status.Souls > 0) Icon(ref next, IcoSoul, "魂", "灵魂", Texts.Of($"已吸收 {status.Souls} 个"), status.Souls);
        if (status.Charm) Icon(ref next, IcoCharm, "勇", "勇气护身符", "攻城战场死亡时可原地复活");
        if (status.Danger) Icon(ref next, 0, "危", "危险区域");
        if (status.ChatBlock) Icon(ref next, 0, "禁", "拒绝聊天");
    }

    private void Icon(ref Rect r, int skillId, string badge, string title, string line = "", int count = 0)
    {
        if (skillId > 0 && UiTex.Get(SkillIcon(skillId)) is { } picture) ZqGui.ItemCell(r, picture);
        else
        {
            ZqGui.Fill(r, new Color(0.18f, 0.16f, 0.12f, 0.9f));
            ZqGui.Center(r, badge, ZqGui.TextGold);
        }
        if (count > 1) ZqGui.Center(r.At(8, 10, 14, 10), $"{count}", ZqGui.TextWhite);
        ZqGui.TipSource(r, title, line);
        r = r.Moved(Pitch, 0);
    }
}
