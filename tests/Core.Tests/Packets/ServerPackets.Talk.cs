/*
 * Gives the tests a text description of the packets behind chat, system messages, prompts,
 * dialogs, quests, contests and full-screen displays. Each of the two constants is a raw string
 * whose rows name an opcode, the body that follows it and the events to expect. Headings such as
 * `// Quests` and the blank lines around them belong to the string value, not to the C# source as
 * comments. Braces and the arrow are also plain characters, since the strings are not
 * interpolated. The closing quotes set the left margin that is stripped from the rows, so a row
 * moved left of them would not compile.
 */
namespace Zq.Core.Tests.Packets;

public static partial class ServerPackets
{
    /// <summary>
    /// In 62, D=15 is the number of parameters and must match the pairs written after it: tags 0 to
    /// 13 make fourteen, and tag 99 is the fifteenth. The tag fixes what follows it: a string for 0
    /// and 12, a Q for 6, two Ds for 4, three for 7 and one D for the others. A wrong length for
    /// one tag would make the next tag be read from the wrong place. In 30 and FE:0039, -1 in the D
    /// before the text leaves one string instead of two. F3 is valid with or without its last two
    /// Ds.
    /// </summary>
    private const string Talk = """
        4A         D D S D=0 S                                             -> Chat.Said
        4A         D D=11 D D S S                                          -> Chat.Said
        30         D D D D=-1 S                                            -> Chat.Said
        30         D D D D S S                                             -> Chat.Said
        62         D D=15 D=0 S D=1 D D=2 D D=3 D D=4 D D D=5 D D=6 Q D=7 D D D D=8 D D=9 D D=10 D D=11 D D=12 S D=13 D D=99 D -> Chat.SystemMessage
        F3         D D*{D D} D D                                           -> Prompt.Changed
        F3         D D*{D D}                                               -> Prompt.Changed
        6B         D D D D                                                 -> Prompt.Changed
        6B         D=2 D D D                                               ->
        FE:0039    10*{D} D=-1 S                                           -> Prompt.Changed
        FE:0039    10*{D} D S S                                            -> Prompt.Changed
        FE:008E    D D D D S S S S S D S S                                 ->
        19         D S                                                     -> Npc.Opened
        FE:008D    D S                                                     -> Npc.Opened
        A6         S                                                       -> Npc.Opened

        // Quests
        86         H*{D D}                                                 -> Quests.Changed
        A7         D                                                       -> QuestExtra.Changed
        A8         D                                                       -> QuestExtra.Changed
        A9                                                                 -> QuestExtra.TutorialClosed
        FE:0020                                                            -> QuestExtra.QuestInfoOpened
        FE:0021    D                                                       -> QuestExtra.Changed
        FE:00C5    D C*{D C D}                                             -> QuestExtra.Changed
        FE:00C6    H*{item}                                                -> Inventory.Changed QuestExtra.Changed
        FE:0038                                                            -> QuestExtra.GuideBookOpened
        """;

    /// <summary>
    /// Position decides what a token means. B9 in the layout of FB, FE:0097, FE:0098 and FD is part
    /// of the body, while a code in the first column, such as B0, is an opcode. FB has two
    /// unrelated bodies chosen by its first C: 1 brings the long run of fields, 3 only `C B9`. In
    /// FE:0011, D=2 announces two entries of different shapes: the one tagged C=2 has a string and
    /// ten Ds, the one tagged C=1 a string and seven. FE:007E ends in two lists with separate
    /// counts, so either can be empty without the other.
    /// </summary>
    private const string Events = """
        9E         D S D D D D D                                           -> Events.Sound
        D3         5*{D}                                                   -> Events.Quake
        D6         9*{D}                                                   -> Events.Changed
        D7                                                                 -> Events.Changed
        DA         D D D                                                   -> Events.Dice
        F1         5*{D}                                                   -> Events.Changed
        FE:0041    D                                                       -> Events.Changed
        12                                                                 -> Events.Changed
        13                                                                 -> Events.Changed

        // Contests
        E3         D D D*{8*{D} F F D B20 D D}                             -> EventExtra.Changed
        FB         C=1 C D D D C C Q Q Q Q Q C Q Q Q C                     -> EventExtra.Changed
        FB         C=3 C B9                                                -> EventExtra.Changed
        FE:000F    C S                                                     -> EventExtra.Changed
        FE:007E    5*{D} D*{S D D} D*{S D D}                               -> EventExtra.Changed
        FE:007F    D D                                                     -> EventExtra.Changed
        FE:0089    D D*{S D}                                               -> EventExtra.Changed
        FE:008A    D                                                       -> EventExtra.Changed
        FE:008B                                                            -> EventExtra.CcRetired
        FE:0097    D B9                                                    -> EventExtra.Changed
        FE:0098    D B9                                                    -> EventExtra.Changed
        FE:00BC    7*{D} S S                                               -> EventExtra.Changed
        FE:00BD    5*{D}                                                   -> EventExtra.Changed
        FE:008F                                                            -> EventExtra.BirthdayPopup
        FE:0034    D D D*{D D D}                                           -> EventExtra.Changed
        FE:00A1    D*{D D D D}                                             -> EventExtra.Changed
        FE:0093    D*{D D D D}                                             -> EventExtra.Changed
        FE:0016    D*{D S S D}                                             -> EventExtra.Changed
        FD         D B9                                                    -> EventExtra.Changed
        FE:00C2    D D D                                                   -> EventExtra.Changed

        // Screen
        EB         D D D                                                   -> Screen.ObserveChanged
        EC         D D D                                                   -> Screen.ObserveChanged
        F7         D                                                       -> Screen.Changed
        FE:0099    D                                                       -> Screen.MoviePlay
        FE:005C                                                            -> Screen.SceneStart
        E2         D                                                       -> Screen.CalculatorOpen
        EA         S D D                                                   -> Screen.TownMapOpen
        A3         D C                                                     -> Screen.MiniMapOpen
        B0         C C C D D D S                                           -> Screen.Changed
        FE:0067    H D H*{D D D}                                           -> Screen.Changed
        FE:0011    S 5*{D} D=2 C=2 S 10*{D} C=1 S 7*{D}                    -> Screen.Changed
        FE:008C    D=2 D D 2*{D D}                                         -> Screen.Changed
        DB         D S D D S S                                             -> Screen.Changed
        FC                                                                 -> Screen.PetitionVoteOpen
        """;
}
