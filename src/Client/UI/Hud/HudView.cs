/*
 * Draws the own status box and the target's box anew in each pass, from fields that hold the
 * latest values. Both start with BeginBox, which settles place and width, and then put their parts
 * where Element says: by the layout table, or else by Plain. Taps go out through OnSelfClick and
 * OnClearTarget. Each box ends by leaving its pixels in MeRect or TargetRect, so these are valid
 * once Draw has run.
 */
using Zq.Engine;
using Zq.Engine.Scenes;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.UI.Hud;

/// <summary>
/// The player's own gauges and those of the target. Its owner copies the values in, and draws it under or over the windows.
/// This file: the two boxes.
/// </summary>
public sealed partial class HudView : Component
{
    private const string Own = "StatusWnd", Target = "TargetStatusWnd", CloseFace = "FRAMECTRL.FrameCloseBtn";
    /// <summary>
    /// Units at a box's left end by which it is dragged; OwnBox keeps them out of its tap area.
    /// </summary>
    private const float HandleW = 18;
    private static readonly Color MonsterName = new(1, 0.55f, 0.45f), OtherName = new(0.75f, 0.9f, 1);

    /// <summary>For elements that the layout table lacks. What is below 0 counts from the box's right edge: a left edge as X, a right one as W.</summary>
    private static readonly Dictionary<(string Box, string Element), Rect> Plain = new()
    {
        [(Own, "StatusWnd_LevelTextBox_back")] = new(15, 2, 20, 18),
        [(Own, "UserName")] = new(38, 4, -8, 14),
        [(Own, "CPBar")] = new(16, 21, -8, 12),
        [(Own, "HPBar")] = new(16, 34, -8, 12),
        [(Own, "MPBar")] = new(16, 47, -8, 12),
        [(Own, "EXPBar")] = new(16, 60, -8, 11),
        [(Own, "LifeForceTex")] = new(16, 70, 9, 9),
        [(Own, "VpDetailBar")] = new(28, 73, -8, 4),
        [(Target, "btnClose")] = new(-21, 5, 12, 12),
        [(Target, "UserName")] = new(16, 5, -24, 14),
        [(Target, "barHP")] = new(16, 25, -8, 12),
    };

    public string MyName = "";
    public int MyLevel = 1;
    public float Hp = 1, HpMax = 1, Mp = 1, MpMax = 1, Cp = 1, CpMax = 1;

    /// <summary>0 to 1.</summary>
    public float ExpPct, Vitality;

    public bool ShowCp = true, HasTarget, TargetIsMonster;
    public string TargetName = "";
    public float TargetHp = 1, TargetHpMax = 1;
    public Action? OnClearTarget, OnSelfClick;

    /// <summary>Pixels of the two boxes in the last pass; empty without a target.</summary>
    public Rect MeRect, TargetRect;

    public void Draw()
    {
        SlotKeys();
        using var _ = ZqGui.Layer(this);
        TargetRect = default;
        // The scale holds for the two boxes, which reckon in units. SlotBar stays outside it
        // because it works in pixels with its own factor.
        using (ZqGui.Scale(ZqGui.BaseS * ZqGui.HudMobile))
        {
            OwnBox();
            if (HasTarget) TargetBox();
        }
        if (ShowSlots) SlotBar();
    }

    private void OwnBox()
    {
        var (w, h) = ZqGui.TopSize(Own, 179, 80);
        var box = BeginBox("状态框", new Rect(6, 6, w, h));

        var level = Element(Own, "StatusWnd_LevelTextBox_back", box);
        ZqGui.Tex(level, "PlayerStatusWnd.ps_levelback");
        ZqGui.Center(level, $"{MyLevel}", ZqGui.TextWhite);
        ZqGui.Label(Element(Own, "UserName", box) with { H = 14 }, MyName, ZqGui.TextWhite);

        if (ShowCp) Points(Element(Own, "CPBar", box), "Large_CP", "CP", Cp, CpMax);
        else ZqGui.LabeledGauge(Element(Own, "CPBar", box), "Large_CP", "CP", 0, 1);
        Points(Element(Own, "HPBar", box), "Large_HP", "HP", Hp, HpMax);
        Points(Element(Own, "MPBar", box), "Large_MP", "MP", Mp, MpMax);
        ZqGui.Tex(Element(Own, "LifeForceTex", box), "LifeForce.Icon_df_LifeForce_StatusWnd_02");
        ZqGui.Gauge(Element(Own, "EXPBar", box), "Large_EXP", ExpPct, 1, $"{ExpPct * 100:0.00}%");
        var vitality = Element(Own, "VpDetailBar", box);
        // A bar that the layout makes thinner than 2 units is drawn 3 high, so that it can be
        // seen.
        ZqGui.Gauge(vitality.H < 2 ? vitality with { H = 3 } : vitality, "LifeForce", Vitality, 1);

        // In a box 179 wide, taps from 18 to 172 count; the handle and the last 7 units at the
        // right do not.
        if (Kit.Tapped(box.At(HandleW, 0, box.W - HandleW - 7, box.H))) OnSelfClick?.Invoke();
        ZqGui.StretchArrow("状态框", box);
        MeRect = ZqGui.Scr(box);
    }

    private static void Points(Rect r, string kind, string label, float value, float most) =>
        ZqGui.LabeledGauge(r, kind, label, value, most, $"{value:0}/{most:0}");

    private void TargetBox()
    {
        var (w, h) = ZqGui.TopSize(Target, 179, 44);
        var box = BeginBox("目标框", new Rect((ZqGui.ScreenW - w) / 2, 0, w, h));

        var close = Element(Target, "btnClose", box);
        // The same margin on both sides keeps the name centred in the box and 2 units clear of the
        // close button. With the button from Plain, 21 from the right edge, it is 23.
        var margin = MathF.Max(box.Right - close.X + 2, 14);
        var name = new Rect(box.X + margin, Element(Target, "UserName", box).Y, box.W - 2 * margin, 14);
        ZqGui.LabelCenter(name, TargetName, TargetIsMonster ? MonsterName : OtherName);
        ZqGui.Gauge(Element(Target, "barHP", box), "HP", TargetHp, TargetHpMax);
        if (UiTex.Get(CloseFace) != null) ZqGui.Tex(close, CloseFace);
        else ZqGui.Center(close, "×", ZqGui.TextWhite);
        if (ZqGui.CloseHit(close))
        {
            // Cleared here so that the next pass leaves the box out even before the owner copies
            // new values in; this pass still finishes it.
            HasTarget = false;
            OnClearTarget?.Invoke();
        }
        ZqGui.StretchArrow("目标框", box);
        TargetRect = ZqGui.Scr(box);
    }

    /// <summary>
    /// A layout entry counts when its width is above 0. Otherwise the pair must be in Plain, or the
    /// lookup throws, so a new element needs its entry there.
    /// </summary>
    private static Rect Element(string wnd, string name, Rect box)
    {
        if (ZqGui.L(wnd, name, box) is { W: > 0 } placed) return placed;
        var (x, y, w, h) = Plain[(wnd, name)];
        // In a box 200 wide, X 38 and W -8 give a width of 154, ending 8 before the edge, and X
        // -21 begins at 179. X and W must not both be negative, since the width is reckoned from
        // the raw X.
        return box.At(x < 0 ? box.W + x : x, y, w < 0 ? box.W + w - x : w, h);
    }

    /// <summary>Frames a box where the player has moved it, as wide as he has drawn it.</summary>
    private static Rect BeginBox(string id, Rect home)
    {
        var box = ZqGui.Stretch(id, ZqGui.Movable(id, home, HandleW));
        ZqGui.Cover(box);
        ZqGui.SmallFrame(box, rightEdge: true);
        ZqGui.Strip(box.At(1, 1, 12, box.H - 2));
        return box;
    }
}
