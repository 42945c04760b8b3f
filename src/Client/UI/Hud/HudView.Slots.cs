/*
 * Adds the shortcut slots to the HUD, with their keys, taps and cooldown shades. HudView.Draw
 * calls SlotKeys first and SlotBar last; a key press and a tap both end in Fire, which reports the
 * slot through OnSlot and starts no cooldown itself. That begins when StartCooldown is called,
 * which stores end times that Slot compares with Time.Now while painting.
 */
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.UI;
using Zq.UI.Common;

namespace Zq.UI.Hud;

// Twelve plain slots in two rows, for screens without the shortcut bar. Their keys work also while they are not shown.
public sealed partial class HudView
{
    private const int Columns = 6, Slots = 2 * Columns;

    public bool ShowSlots = true;

    /// <summary>A slot without a name is empty.</summary>
    public readonly string?[] SlotName = new string?[Slots];

    /// <summary>Seconds.</summary>
    public readonly float[] SlotCooldown = new float[Slots];

    public Action<int>? OnSlot;

    private readonly double[] _cdEnd = new double[Slots], _flash = new double[Slots];
    private readonly GuiStyle _small = new() { Align = Align.MiddleCenter, Clip = false };
    private readonly GuiStyle _slotTxt = new() { Align = Align.MiddleCenter, Bold = true, WordWrap = true };
    private float _k;

    /// <summary>
    /// The flash comes for a slot without a cooldown too, while a SlotCooldown of 0 leaves a
    /// running end time as it is.
    /// </summary>
    public void StartCooldown(int slot)
    {
        if (slot is < 0 or >= Slots) return;
        _flash[slot] = Time.Now + 0.15;
        if (SlotCooldown[slot] > 0) _cdEnd[slot] = Time.Now + SlotCooldown[slot];
    }

    /// <summary>
    /// False for an index out of range. Fire does not ask this, so OnSlot also hears of slots that
    /// are still cooling.
    /// </summary>
    public bool Ready(int slot) => slot is >= 0 and < Slots && Time.Now >= _cdEnd[slot];

    private void SlotKeys()
    {
        // Shift moves a key to the second row: key 3 is slot 2, and with Shift slot 8.
        for (var i = 0; i < Columns; i++)
            if (Keys.Pressed(Key.D1 + (byte)i)) Fire(Input.Pressed(Key.D1 + (byte)i, Modifiers.Shift) ? Columns + i : i);
    }

    private void Fire(int slot)
    {
        if (!string.IsNullOrEmpty(SlotName[slot])) OnSlot?.Invoke(slot);
    }

    private void SlotBar()
    {
        _k = MathF.Min(Gui.ScreenWidth, Gui.ScreenHeight) / 1080f * ZqGui.Mobile;
        (_small.FontSize, _slotTxt.FontSize) = ((int)MathF.Round(26 * _k), (int)MathF.Round(28 * _k));

        float margin = 16 * _k, gap = 12 * _k, size = 118 * _k;
        var left = Gui.ScreenWidth - margin - (6 * size + 5 * gap);
        // A tenth of the height stays free below: at 1080 pixels and a _k of 1 the upper row
        // begins at 708.
        var top = Gui.ScreenHeight - margin - (gap + 2 * size) - 0.1f * Gui.ScreenHeight;
        var backdrop = new Rect(left - gap, top - gap, 6 * size + 7 * gap, 2 * size + 3 * gap);
        Gui.Fill(backdrop, new Color(0, 0, 0, 0.25f));
        ZqGui.Cover(ZqGui.Units(backdrop));
        for (var i = 0; i < Slots; i++)
            Slot(i, new Rect(left + (size + gap) * (i % Columns), top + (size + gap) * (i / Columns), size, size));
    }

    private void Slot(int i, Rect r)
    {
        Gui.Fill(r, Time.Now < _flash[i] ? new Color(1, 1, 0.6f, 0.9f) : new Color(0.12f, 0.12f, 0.16f, 0.85f));
        Gui.Fill(r with { H = 3 * _k }, new Color(0.6f, 0.55f, 0.35f, 0.9f));
        var name = SlotName[i].AsSpan();
        Gui.Label(r, Texts.Of($"{name[..Math.Min(name.Length, 4)]}"), _slotTxt);

        var left = (float)(_cdEnd[i] - Time.Now);
        if (left > 0 && SlotCooldown[i] > 0)
        {
            // With a SlotCooldown of 10 and 4 seconds left, the shade covers the upper 40 percent.
            // The cap at 1 keeps it inside the slot if SlotCooldown was made shorter meanwhile.
            Gui.Fill(r with { H = r.H * MathF.Min(left / SlotCooldown[i], 1) }, new Color(0, 0, 0, 0.6f));
            Gui.Label(r, left < 10 ? Texts.Of($"{left:0.0}") : Texts.Of($"{left:0}"), _slotTxt);
        }
        Gui.Label(r.At(4 * _k, 2 * _k, 40 * _k, 30 * _k), Texts.Of($"{(i < Columns ? "" : "⇧")}{i % Columns + 1}"), _small);
        if (ZqGui.RapidHit(r)) Fire(i);
    }
}
