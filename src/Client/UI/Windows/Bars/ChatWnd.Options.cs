/*
 * Holds the chat settings, moves them to and from the preferences, and decides where a line
 * appears. Load builds a new object each time, so the dialog's copy and the live options never
 * share state. Shows rules on the main box, ToSysWnd on the system strip, and KeyHit on the
 * highlight and the sound.
 */
using Zq.Engine.Basics;

namespace Zq.UI.Windows;

public sealed partial class ChatWnd
{
    /// <summary>What the player has set in the filter dialog, and which lines that lets through.</summary>
    private sealed class Options
    {
        /// <summary>
        /// KeywordKey alone stores the Highlight switch; with 0 to 2 appended it stores the
        /// keywords.
        /// </summary>
        private const string MaskKey = "聊天过滤", KeywordKey = "聊天关键词";

        /// <summary>
        /// Returns the field by reference, so that one table entry serves both reading in Load and
        /// writing in Save.
        /// </summary>
        private delegate ref bool Switch(Options of);

        private static readonly (string Key, int Default, Switch Field)[] Switches =
        [
            ("聊天不显示NPC台词", 0, o => ref o.HideNpc),
            ("聊天联盟司令官屏蔽", 0, o => ref o.HideCommander),
            (KeywordKey, 0, o => ref o.Highlight),
            ("聊天关键词音", 0, o => ref o.Sound),
            ("聊天系统专用窗", 0, o => ref o.SysWnd),
            ("聊天系统专用窗损伤", 1, o => ref o.SysDamage),
            ("聊天系统专用窗道具", 1, o => ref o.SysItem),
        ];

        /// <summary>The categories that each tab shows.</summary>
        public readonly int[] Masks = new int[Tabs.Length];

        public readonly string[] Keys = new string[3];
        public bool HideNpc, HideCommander, Highlight, Sound, SysWnd, SysDamage, SysItem;

        public static Options Load(Preferences store)
        {
            var o = new Options();
            for (var i = 0; i < o.Masks.Length; i++) o.Masks[i] = store.GetInt(MaskKey + i, Tabs[i].DefaultMask);
            for (var i = 0; i < o.Keys.Length; i++) o.Keys[i] = store.GetText(KeywordKey + i);
            // Only a stored 1 means on; any other number reads as off.
            foreach (var (key, otherwise, field) in Switches) field(o) = store.GetInt(key, otherwise) == 1;
            return o;
        }

        public void Save(Preferences store)
        {
            for (var i = 0; i < Masks.Length; i++) store.Set(MaskKey + i, Masks[i]);
            for (var i = 0; i < Keys.Length; i++) store.Set(KeywordKey + i, Keys[i].Trim());
            foreach (var (key, _, field) in Switches) store.Set(key, field(this) ? 1 : 0);
            store.Flush();
        }

        public bool KeyHit(string text)
        {
            if (!Highlight) return false;
            // The empty key must be skipped, since every string contains it. The comparison is
            // case-sensitive.
            foreach (var key in Keys)
                if (key != "" && text.Contains(key)) return true;
            return false;
        }

        public bool ToSysWnd(int type, string text) => SysWnd && CatOf(type, text) switch
        {
            Cat.System => true,
            Cat.Damage => SysDamage,
            Cat.Item => SysItem,
            _ => false,
        };

        /// <summary>
        /// A line goes to the strip or the main box, not both, and one without a category shows
        /// under every tab. HideNpc isn't tested here, because AddNpc has already dropped those
        /// lines.
        /// </summary>
        public bool Shows(int tab, int type, string text)
        {
            if (type == CommanderLine && HideCommander || ToSysWnd(type, text)) return false;
            if (CatOf(type, text) is not { } category) return true;
            // A system line of another category needs both bits: one about damage stays hidden if
            // the tab has Damage ticked but not System.
            var needed = Bit(category) | (type == SystemLine ? Bit(Cat.System) : 0);
            return (Masks[tab] & needed) == needed;
        }
    }
}
