/*
 * Draws the party's members, the own pet and a strip of penalties and buffs straight onto the
 * screen, without a window around them. Draw lays them out in that order, because the pet's place
 * depends on where the party ends. ScreenRect and PetRect tell others which areas the first two
 * cover in this pass. Tapping a member or the pet calls back, while tapping an icon only notes it
 * in the _tip fields, from which DrawEffects shows a line of text for a short time.
 */
using Zq.Data.Zqtext;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.State.Party;
using Zq.State.Pets;
using Zq.State.Skills;
using Zq.UI.Common;

namespace Zq.UI.Windows;

/// <summary>The upper left of the world's screen: the party's members, the own pet, and the row of penalties and buffs.</summary>
public sealed class PartyWnd
{
    /// <summary>
    /// MemberH holds a name of 21 and three gauges of 7, 42 in all, with a little space below.
    /// </summary>
    private const float Left = 18, Top = 102, Width = 176, MemberH = 46;
    private const int IconsInLine = 12;

    /// <summary>
    /// Class ids that get the second style icon; ids not listed get the first.
    /// </summary>
    private static readonly HashSet<int> Mages =
    [
        10, 11, 12, 13, 14, 15, 16, 17, 25, 26, 27, 28, 29, 30, 38, 39, 40, 41, 42, 43, 49, 50, 51, 52,
        94, 95, 96, 97, 98, 103, 104, 105, 110, 111, 112, 115, 116,
    ];

    public Rect ScreenRect, PetRect;
    public Action<int>? OnSelect;
    public Action? OnPetClick;
    public Func<int, string> SkillName = _ => "", SkillIcon = _ => "";
    public Func<IReadOnlyList<(int Id, int Level)>?>? Penalties;

    /// <summary>Nobody need say that the dead have no health left.</summary>
    public Func<int, bool> IsDead = _ => false;

    /// <summary>The icon that was tapped last; a buff has the level 0.</summary>
    private int _tipId, _tipPenLv;
    /// <summary>
    /// In the time of Time.RealNow; a tap sets it 4 ahead.
    /// </summary>
    private double _tipUntil;

    /// <summary>
    /// Falls back from the pet's own name to that of its kind, and to a general word if that is
    /// empty too.
    /// </summary>
    public static string PetName(PetInfo pet) => pet.Name.Length > 0 ? pet.Name : Names.Npc(pet.NpcId) is { Length: > 0 } kind ? kind : "宠物";

    /// <summary>A gauge without text; the next one goes under it.</summary>
    public static void Thin(float x, ref float y, float width, string kind, double value, double max)
    {
        ZqGui.Gauge(new Rect(x, y, width, 6), kind, value, max);
        // The gauge is 6 high, so one unit stays free before the next.
        y += 7;
    }

    public void Draw(PartyState? party, PetState? pet, SkillState? skills)
    {
        // Emptied first, so that a party or pet no longer drawn leaves no area behind.
        ScreenRect = PetRect = default;
        // Uses the rectangle DrawParty returns, as grip and stretching may give another place or
        // size than the constants. Without a party the pet takes its position at the top.
        var petTop = party is { InParty: true } ? DrawParty(party).Bottom + 8 : Top;
        if (pet?.Pet != null) DrawPet(pet.Pet, petTop);
        if (skills != null) DrawEffects(Penalties?.Invoke() ?? [], skills.Buffs);
    }

    // ---- party and pet ----

    private Rect DrawParty(PartyState party)
    {
        var members = party.Members;
        var r = ZqGui.Stretch("队伍", ZqGui.Grip("队伍", new Rect(Left, Top, Width, MemberH * members.Count)));
        ZqGui.SmallFrame(r, rightEdge: false);
        ZqGui.Cover(r);
        ScreenRect = ZqGui.Scr(ZqGui.WithGrip(r));
        for (var i = 0; i < members.Count; i++)
        {
            // Uses the width of the stretched rectangle but a fixed height, so stretching doesn't
            // change the distance between rows.
            var row = r.At(0, MemberH * i, r.W, MemberH);
            if (i > 0) ZqGui.Fill(row.At(1, 0, r.W - 2, 1), new Color(0.36f, 0.33f, 0.27f, 0.8f));
            DrawMember(row, members[i], leads: members[i].ObjectId == party.LeaderId);
        }
        ZqGui.StretchArrow("队伍", r);
        return r;
    }

    private void DrawMember(Rect row, PartyMember member, bool leads)
    {
        using var about = ZqGui.About(member.ObjectId);
        ZqGui.Tex(row.At(5, 4, 13, 13), Mages.Contains(member.ClassId) ? "PARTYWND.party_styleicon1_2" : "PARTYWND.party_styleicon1_1");
        if (leads) ZqGui.Tex(row.At(19, 3, 13, 13), "PARTYWND.party_leadericon");
        ZqGui.LabelCenter(row.At(20, 2, row.W - 40, 17), member.Name, ZqGui.TextWhite);
        var y = row.Y + 21;
        Thin(row.X + 5, ref y, row.W - 10, "Small_cp", member.Cp, member.MaxCp);
        // Health may still be reported for somebody known to be dead, so IsDead overrules it.
        Thin(row.X + 5, ref y, row.W - 10, "Small_hp", IsDead(member.ObjectId) ? 0 : member.Hp, member.MaxHp);
        Thin(row.X + 5, ref y, row.W - 10, "Small_mp", member.Mp, member.MaxMp);
        if (Kit.Tapped(row)) OnSelect?.Invoke(member.ObjectId);
    }

    private void DrawPet(PetInfo pet, float top)
    {
        var r = ZqGui.Stretch("宠物", ZqGui.Grip("宠物", new Rect(Left, top, Width, 44)));
        ZqGui.SmallFrame(r, rightEdge: true);
        ZqGui.Cover(r);
        PetRect = ZqGui.Scr(ZqGui.WithGrip(r));
        ZqGui.LabelCenter(r.At(4, 2, r.W - 8, 17), PetName(pet), ZqGui.TextWhite);
        var y = r.Y + 21;
        Thin(r.X + 5, ref y, r.W - 12, "Pet_hp", IsDead(pet.ObjectId) ? 0 : pet.Hp, pet.MaxHp);
        Thin(r.X + 5, ref y, r.W - 12, "Pet_mp", pet.Mp, pet.MaxMp);
        // The last gauge shows food for a pet of the Kept type that can be fed. For the others the
        // same gauge shows experience, a fraction measured against 1.
        if (pet is { Type: PetWnd.Kept, MaxFed: > 0 }) Thin(r.X + 5, ref y, r.W - 12, "Pet_Food", pet.Fed, pet.MaxFed);
        else Thin(r.X + 5, ref y, r.W - 12, "Pet_Food", pet.ExpPct, 1);
        if (Kit.Tapped(r)) OnPetClick?.Invoke();
        ZqGui.StretchArrow("宠物", r);
    }

    // ---- penalties and buffs ----

    private void DrawEffects(IReadOnlyList<(int Id, int Level)> penalties, List<SkillState.Buff> buffs)
    {
        var count = penalties.Count + buffs.Count;
        if (count == 0) return;
        // Lines are rounded up: 13 icons need (13 + 11) / 12 = 2 lines, 52 high. The width is 12 *
        // 24 + 4 = 292.
        var r = ZqGui.Grip("增益", new Rect(212, 6, 292, (count + IconsInLine - 1) / IconsInLine * 24 + 4));
        ZqGui.Fill(r, new Color(0.05f, 0.05f, 0.05f, 0.45f));
        ZqGui.Cover(r);
        for (var k = 0; k < count; k++)
        {
            var cell = r.At(2 + k % IconsInLine * 24, 2 + k / IconsInLine * 24, 23, 23);
            // Penalties take the first places, so the index of a buff is k less their number.
            if (k < penalties.Count) DrawPenalty(cell, penalties[k].Id, penalties[k].Level);
            else DrawBuff(cell, buffs[k - penalties.Count]);
        }

        // Nothing is shown once the time is up, nor for a buff that has ended meanwhile.
        if (Time.RealNow >= _tipUntil || TipText(buffs) is not { } tip) return;
        ZqGui.Fill(r.At(0, r.H + 2, 220, 16), new Color(0, 0, 0, 0.7f));
        ZqGui.Label(r.At(4, r.H + 2, 212, 16), tip, ZqGui.TextGold);
    }

    private void DrawPenalty(Rect cell, int id, int level)
    {
        DrawIcon(cell, id, level, plain: new Color(0.5f, 0.15f, 0.1f, 0.85f));
        ZqGui.Center(cell.At(14, 13, 9, 10), $"{level}", ZqGui.TextWhite);
    }

    private void DrawBuff(Rect cell, SkillState.Buff buff)
    {
        DrawIcon(cell, buff.Id, 0, plain: new Color(0.3f, 0.28f, 0.22f, 0.8f));
        if (buff.Forever || Texts.SecondsLeft(buff.End) >= 10) return;
        // Runs from 0 to 1 twice per unit of Time.Now. The cover's opacity rises from 0 to 0.5 at
        // the middle and falls back, so a buff pulses when less than 10 seconds remain.
        var phase = (float)(2 * Time.Now % 1);
        ZqGui.Fill(cell, new Color(0, 0, 0, 0.5f - MathF.Abs(phase - 0.5f)));
    }

    private void DrawIcon(Rect cell, int id, int penaltyLevel, Color plain)
    {
        var icon = SkillIcon(id);
        // An icon without a texture gets the plain colour, so the effect can still be seen and
        // tapped.
        if (UiTex.Get(icon) != null) ZqGui.Tex(cell, icon);
        else ZqGui.Fill(cell, plain);
        // Tapping another icon replaces the text and starts its time anew.
        if (Kit.Tapped(cell)) (_tipId, _tipPenLv, _tipUntil) = (id, penaltyLevel, Time.RealNow + 4);
    }

    /// <summary>None for a buff that has ended.</summary>
    private string? TipText(List<SkillState.Buff> buffs)
    {
        var name = Texts.SkillName(SkillName, _tipId);
        // Levels from 1 mark a penalty, which needs no search among the buffs.
        if (_tipPenLv >= 1) return Texts.Of($"{name}  第 {_tipPenLv} 阶段");
        // Searched from the end, so of several buffs with the same id the last one gives the time.
        for (var i = buffs.Count - 1; i >= 0; i--)
        {
            if (buffs[i].Id != _tipId) continue;
            // Cut to whole seconds: 125 are shown as 2:05.
            var left = (long)Texts.SecondsLeft(buffs[i].End);
            return buffs[i].Forever ? name : Texts.Of($"{name}  {left / 60}:{left % 60:00}");
        }
        return null;
    }
}
