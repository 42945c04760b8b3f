/*
 * Draws the character selection screen and turns its presses into lobby requests. OnCharacterList
 * takes a new list, settles _sel and switches to Step.Chars; CharsGui then handles one GUI event
 * per call, clamps _sel, hands that character to Present and lays out the panel and its boxes.
 * Present refills the icons, armour and label when the character differs from _iconsOf. No method
 * waits for a reply: the next calls look at the lobby's Deletion and at _status to see how a
 * request stands. All of it needs the session _s.
 */
using System.Numerics;
using Zq.Actor.Model;
using Zq.Data.Zqtext;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Devices;
using Zq.Engine.Graphics;
using Zq.Engine.UI;
using Zq.State.Lobby;
using Zq.UI.Common;
using Zq.UI.Windows;

namespace Zq.Boot;

// The account's characters, one at a time: enter the world, create, delete.
public sealed partial class GameScreen
{
    /// <summary>Index of the shown character in the list.</summary>
    private int _sel;

    /// <summary>The character whose deletion waits for the second press.</summary>
    private Arm<int> _confirmDelete = new();

    /// <summary>
    /// Both texts are also compared with _status to tell what state the screen is in, so
    /// overwriting _status changes the flow and not just the display.
    /// </summary>
    private const string BeingDeleted = "删角中 …", HasBeenCreated = "建角成功";

    private bool Deleting => _s!.Lobby.Deletion.Waits();

    private static Texture? _triL, _triR;

    // The shown character's icon for each slot of the panel, and the list that they were made from.
    private readonly int[] _icons = new int[26];
    /// <summary>
    /// Also tells OnCharacterList, by its ObjectId, which character the player is looking at.
    /// </summary>
    private CharSlot? _iconsOf;
    private int[] _armor = [];
    /// <summary>
    /// Made once and kept: it reads _icons, which is refilled in place, so it stays right when the
    /// character changes.
    /// </summary>
    private Func<int, int>? _iconAt;
    private string _nameAndLevel = "";

    /// <summary>A new list: shows the character that played last, or still the one that the player is looking at.</summary>
    private void OnCharacterList()
    {
        // A list that arrives while the form is open must not close it, unless _status says that
        // the creation succeeded.
        if (_step is Step.Entering or Step.World || _step == Step.Create && _status != HasBeenCreated) return;
        if (!Deleting) _status = "";
        var characters = _s!.Lobby.Characters;
        // Searches by ObjectId because the character may have moved to another index. With no
        // _iconsOf nothing matches and the result is -1.
        var shown = _step == Step.Chars ? characters.FindIndex(c => c.ObjectId == _iconsOf?.ObjectId) : -1;
        if (shown < 0)
        {
            _confirmDelete.Clear();
            shown = characters.FindIndex(c => c.LastUsed);
        }
        // With neither match the old index is kept within the new list: 4 becomes 2 in a list of
        // three, and 0 in an empty one.
        _sel = shown >= 0 ? shown : Math.Clamp(_sel, 0, Math.Max(characters.Count - 1, 0));
        _step = Step.Chars;
        Scene.Routines.Start(PreloadChars(), this);
    }

    private void CharsGui()
    {
        float w = Gui.ScreenWidth, h = Gui.ScreenHeight;
        var lobby = _s!.Lobby;
        // _status remembers the running deletion. If the wait is over and the text still stands,
        // nothing has replaced it meanwhile, so it counts as unanswered and the list is requested
        // again.
        if (Deleting) _status = BeingDeleted;
        else if (_status == BeingDeleted)
        {
            _status = "删角失败（伺服器没有回应）";
            CreateRequests.RequestList(_s);   // he may be gone all the same
        }
        // Clamped on each call, since the list can shrink between calls; an empty list gives null,
        // which the rest of the method handles.
        var shown = lobby.Characters.Count > 0 ? lobby.Characters[_sel = Math.Clamp(_sel, 0, lobby.Characters.Count - 1)] : null;
        FixPreviewFacing();
        Present(shown);
        ShowSelectLobby();   // after the preview, which takes the camera when it is built

        EquipPanel.Spread = 45;
        EquipPanel.TwoHanded = WeaponModels.TwoHanded;
        // The boxes on the right need 380 units from the panel's middle; that counts in windows higher than wide.
        var scale = MathF.Min(MathF.Min(h * 0.8f / 419, w * 0.55f / EquipPanel.W), w * 0.6f / 385);
        ZqGui.BeginFrame(scale);
        var panel = new Vector2(w * 0.4f / scale - EquipPanel.W / 2, (h / scale - 373 - 46) / 2);
        float x = panel.X + EquipPanel.W + 70, y = panel.Y;

        if (shown == null)
        {
            EquipPanel.Draw(panel, "", null, static _ => 0);
            ZqGui.Center(new Rect(panel.X, panel.Y + 150, EquipPanel.W, 18), "还没有角色，请按「创造角色」", ZqGui.TextGold);
        }
        else
        {
            // The panel is drawn first, as the argument; TurnByHand gets what Draw returns.
            TurnByHand(panel, EquipPanel.Draw(panel, shown.Name, PanelModel(scale), _iconAt ??= slot => _icons[slot]));
            Arrows(panel, lobby.Characters.Count);
        }
        InfoBox(new Rect(x, y, 150, 100), lobby, shown);
        // StartButton stands first and the Deleting test last, so the button is drawn on every
        // pass with a character, even when the press may not count.
        if (shown != null && (StartButton(panel) || ReturnPressed()) && !Deleting)
        {
            _status = "选角中 …";
            LobbyRequests.SelectCharacter(_s, shown.Slot);
        }
        CommandBox(new Rect(x, y + 245, 150, 128), shown);
        // Dividing by scale cancels the frame's own scale, so the notes keep a size that depends
        // on the window's shorter side and not on the panel.
        var k = MathF.Min(w, h) / 1080 * ZqGui.Mobile / scale;
        if (!PacksComing) Notice(_previewNote, 30 * k, 0.45f * h / scale, 0.6f * w / scale);
        StatusLine(30 * k, h / scale - 100 * k, 0.6f * w / scale);
    }

    private void Present(CharSlot? c)
    {
        if (c == null)
        {
            DropPreview();
            DropPanelCamera();
            (_previewKey, _previewNote) = (null, "");
            return;
        }
        // Runs once for each change of character; the figure's turn goes back to 0 with it.
        if (_iconsOf != c)
        {
            (_iconsOf, _armor, _pvYaw) = (c, ArmorOf(c), 0);
            FindIcons(c);
        }
        ShowCharacter(c, _armor);
    }

    private void FindIcons(CharSlot c)
    {
        _nameAndLevel = $"{Shorter(c.Name, 100)}　Lv{c.Level}";
        Array.Clear(_icons);
        var worn = SlotIcon.Real(c.Name, c.Paperdoll);
        // Several entries of worn can lead to the same slot; the first that isn't 0 keeps it. Slot
        // numbers index _icons and so must stay below its length.
        for (var i = 0; i < Math.Min(worn.Length, EquipPanel.OrderToSlot.Length); i++)
            if (_icons[EquipPanel.OrderToSlot[i]] == 0) _icons[EquipPanel.OrderToSlot[i]] = worn[i];
        int right = c.Paperdoll[RightHand], left = c.Paperdoll[LeftHand];
        Log.Info($"[选角] {c.Name} 右手 {right}（{Names.Item(right)}）→ 格子画 {worn[7]}（{Names.Item(worn[7])}）、左手 {left} → {worn[8]}");
    }

    /// <summary>The text, or as much of it as fits into the width in units.</summary>
    private static string Shorter(string text, float width)
    {
        // Drops one character at a time from the end and keeps at least one. The ellipsis is added
        // after measuring, on top of the width.
        var end = text.Length;
        while (end > 1 && ZqGui.LabelWidth(text[..end]) > width) end--;
        return end < text.Length ? text[..end] + "…" : text;
    }

    private void Arrows(Vector2 panel, int count)
    {
        // Right counts +1 and left -1, so both together cancel out. The arrows are called before
        // the keys and before the return below, so they are drawn even for a single character.
        var step = (Arrow(panel.X + EquipPanel.W + 14, false) || KeyPressed(Key.Right) ? 1 : 0) - (Arrow(panel.X - 44, true) || KeyPressed(Key.Left) ? 1 : 0);
        if (step == 0 || count < 2) return;
        // Adding count keeps the remainder from going negative: from 0 to the left among three, (0
        // + 3 - 1) % 3 = 2.
        _sel = (_sel + count + step) % count;
        _confirmDelete.Clear();

        bool Arrow(float x, bool left)
        {
            var r = new Rect(x, panel.Y + 171.5f, 30, 30);
            // The press is read from this larger area; the button below is there for its looks,
            // and its result is dropped.
            var pressed = ZqGui.RapidHit(ZqGui.Scr(new Rect(r.X - 10, r.Y - 30, 50, 90)));   // a finger needs more than the button
            ZqGui.Button(r, "");
            if (Gui.Event is { Kind: GuiEventKind.Repaint }) Gui.DrawTexture(ZqGui.Scr(r.At(7, 7, 16, 16)), Tri(left));
            return pressed;
        }
    }

    private void InfoBox(Rect r, LobbyState lobby, CharSlot? shown)
    {
        ZqGui.Box(r, 20);
        ZqGui.Center(r.At(0, 14, r.W, 16), $"选择角色（{lobby.Characters.Count}/{lobby.MaxCharacters}）", ZqGui.TextGold);
        if (shown == null) return;
        ZqGui.Center(r.At(0, 35, r.W, 16), _nameAndLevel, ZqGui.TextWhite);
        ZqGui.Center(r.At(0, 53, r.W, 16), $"{RaceModels.RaceName(shown.Race)}{(shown.Sex == 1 ? "女" : "男")}　{Names.Class(shown.ClassId)}", ZqGui.TextGray);
        // The deletion note takes the place of the position, which counts from 1.
        if (shown.DeleteSeconds >= 1) ZqGui.Center(r.At(0, 71, r.W, 16), "（删除中）", ZqGui.TextGray);
        else ZqGui.Center(r.At(0, 71, r.W, 16), $"{_sel + 1} / {lobby.Characters.Count}", ZqGui.TextGray);
    }

    private bool StartButton(Vector2 panel)
    {
        // Lift is shared by the whole GUI, so it is set back to true before returning.
        ZqGui.Lift = false;
        var box = new Rect(panel.X + EquipPanel.W / 2 - 80, panel.Y + 389, 160, 44);
        ZqGui.Box(box, 20);
        using var _ = ZqGui.Off(Deleting);
        var pressed = ZqGui.Button(box.At(12, 10, 136, 24), "开始游戏");
        ZqGui.Lift = true;
        return pressed;
    }

    private void CommandBox(Rect r, CharSlot? shown)
    {
        ZqGui.Box(r, 20);
        // Return creates only when there is no character; otherwise CharsGui uses it to start the
        // game, so one press can't do both.
        if (ZqGui.Button(r.At(10, 18, 130, 24), "创造角色") || shown == null && ReturnPressed())
        {
            _confirmDelete.Clear();
            OpenCreate();
        }
        if (shown != null) DeleteButton(r.At(10, 46, 130, 24), shown);
        if (ZqGui.Button(r.At(10, 92, 130, 24), "重新登录")) TearDown();
    }

    private void DeleteButton(Rect r, CharSlot shown)
    {
        using var _ = ZqGui.Off(Deleting);
        // The confirmation is tied to the ObjectId, while the request names the character by its
        // slot.
        if (Kit.Armed(r, ref _confirmDelete, shown.ObjectId, "删除角色", "确定删除？")) CreateRequests.Delete(_s!, shown.Slot);
    }

    /// <summary>A golden triangle with a bronze rim, for the buttons that turn and step.</summary>
    private static Texture Tri(bool left)
    {
        // The ref points at the chosen static field, so the assignment below fills that field and
        // each direction is painted once. The form's turn buttons use the same textures.
        ref var kept = ref left ? ref _triL : ref _triR;
        return kept ??= new Texture(128, 128, PaintTri(left), mips: true, filter: Filter.Trilinear, name: left ? "arrow left" : "arrow right");
    }

    /// <summary>Rows from the top.</summary>
    internal static byte[] PaintTri(bool left)
    {
        // The right triangle mirrors the left one, which reverses the direction in which its
        // corners run; the sign flip below makes up for that.
        Vector2[] corners = left ? [new(22, 64), new(94, 106), new(94, 22)] : [new(106, 64), new(34, 106), new(34, 22)];
        var pixels = new byte[128 * 128 * 4];
        for (var row = 0; row < 128; row++)
            for (var column = 0; column < 128; column++)
            {
                var inside = float.MaxValue;   // distance to the nearest edge, negative outside
                for (var i = 0; i < 3; i++)
                {
                    var edge = Vector2.Normalize(corners[(i + 1) % 3] - corners[i]);
                    var across = Vector2.Dot(new Vector2(column + 0.5f, row + 0.5f) - corners[i], new Vector2(-edge.Y, edge.X));
                    inside = MathF.Min(inside, left ? -across : across);
                }
                // Up to 5 pixels inside the edge this is 0 and leaves the plain rim colour; from 7
                // pixels on the face has its full strength, which grows with row.
                var face = Math.Clamp((inside - 5) * 0.5f, 0, 1) * (0.6f + 0.4f * row / 128);
                // The rows are stored in reverse, so the brightest part of the face lands at the
                // start of the array.
                var p = pixels.AsSpan(((127 - row) * 128 + column) * 4, 4);
                p[0] = Byte(0.45f + 0.53f * face);
                p[1] = Byte(0.33f + 0.51f * face);
                p[2] = Byte(0.15f + 0.35f * face);
                // Smooths the edge over 1.5 pixels: on the edge itself alpha is 0.5, stored as
                // 128, and it is 0 from 0.75 pixels outside.
                p[3] = Byte(inside / 1.5f + 0.5f);
            }
        return pixels;

        // The clamp comes before the cast, because the alpha formula goes far below 0 and above 1.
        static byte Byte(float v) => (byte)MathF.Round(Math.Clamp(v, 0, 1) * 255);
    }
}
