/*
 * Scripts one cut-scene and names the music, pictures and sounds that it calls for. Write runs
 * three scene methods on a single Screenplay and adds the ending itself. Times are absolute
 * seconds and the screenplay sorts its items by them, so scenes may overlap: the teachers enter at
 * 9 while the town is still in view. Moving one cue means moving those timed against it by hand.
 */
using Zq.Sandbox.World;
using static Zq.Sandbox.Films.Screenplay;

namespace Zq.Sandbox.Films;

/// <summary>What the mayor tells of the island: the way in from the sea, the town, two teachers sparring on the bridge, the chart.</summary>
internal static class Arrival
{
    public const int Number = 1;
    /// <summary>
    /// SampleFilms makes its file names from these same constants, so cue and file stay in step.
    /// </summary>
    public const string Chart = "island", Dark = "dark", Bell = "film.bell", Clash = "film.clash";

    /// <summary>
    /// Cues and camera shots find an actor by this number, so no two actors in the film may share
    /// one.
    /// </summary>
    private const int Ship = 1, Crane = 2, Swordsman = 3, Mage = 4, Between = 5;
    private const int SwordTeacher = 1007, MagicTeacher = 1008, FireSnake = 1230, RockSplitter = 3;

    public static readonly Score Theme = new("arrival", 88, 62, [0, 2, 4, 7, 9], ["D", "G", "D", "A", "Bm", "G", "A", "D"],
        ["1... 3.4. 6... ....", "5... 6.7. 6... 5...", "4... 6... 8... 7.6.", "7... .... 4... ....",
         "5.5. 6.8. 5.5. 8.9.", "8.7. 6.5. 6.7. 8...", "9... 8.7. 4... 7...", "6... .... .... ...."])
    { Seconds = 22 };

    public static Screenplay Write()
    {
        var film = new Screenplay("初到说话之岛");
        FromTheSea(film);
        OverTheTown(film);
        OnTheBridge(film);
        // The screen is black from 18.9 to 19.1, which hides the change to the chart at 18.95.
        film.At(18.2f).Fade(0.7f, 0.2f, 0);
        film.At(18.95f).Slide(Chart, 1.1f).NoBars(Between).Sound(Bell);
        film.At(19.7f).Say("路都画在图上了。往哪里走，由你。", 2.9f);
        film.At(22.2f).Slide(Dark, 0.55f);   // a fade would be over before the film is
        return film;
    }

    private static void FromTheSea(Screenplay film)
    {
        film.At(0).Fade(0, 0.4f, 1.2f).Music(Theme.Name)
            .Airship(Ship, Aloft(-6800, 1750, 480), East).Drift(Ship, Aloft(-5750, 1750, 540))
            .Shot(Ship, from: North - 4, above: -3, distance: 2100, seconds: 5.6f, turn: -8, rise: 8);
        film.At(1.3f).Say("灯塔亮了三百年，每一个远来的人，都先看见它。", 3.7f);
        // Black from 5.4 to 5.6, so the cut to the town at 5.5 is not seen.
        film.At(5).Fade(0.4f, 0.2f, 0.5f);
        // A drift ends when the next one begins. This one goes to the same point and so only sets
        // the ship's arrival at 5.5.
        film.At(5.5f).Drift(Ship, Aloft(-5750, 1750, 540)).Exit(Ship);
    }

    private static void OverTheTown(Screenplay film)
    {
        film.At(5.5f).Mark(Crane, Ground(-200, 0, 260)).Drift(Crane, Ground(150, 100, 200))
            .Shot(Crane, from: West + 46, above: 15, distance: 2500, seconds: 4.6f, turn: -26, rise: 4);
        film.At(6.2f).Say("这里是说话之岛村庄。城墙里有炉火，城墙外有山林、遗迹和野兽。", 3.6f);
        // Ends the camera mark's drift at 10, as the bridge shot takes over.
        film.At(10).Drift(Crane, Ground(150, 100, 200));
    }

    private static void OnTheBridge(Screenplay film)
    {
        var (x, y) = (Geography.Bridge.X, Geography.Bridge.Y);
        // They enter a second before the camera cuts to them at 10. South is the greater y, so
        // they face each other 240 apart.
        film.At(9).Enter(Mage, MagicTeacher, Ground(x, y - 110), South).Enter(Swordsman, SwordTeacher, Ground(x, y + 130), North)
            .Act(Swordsman, "AtkWait", loop: true).Mark(Between, Ground(x, y - 80, 30));

        film.At(10).Shot(Mage, from: South - 28, above: 7, distance: 120, seconds: 2, turn: 18).Say("所以村里的导师，从不手下留情。", 3.4f);
        film.At(10.3f).Cast(Mage, FireSnake, Swordsman, 1.7f);
        film.At(11.75f).Act(Mage, "MagicShot").Shot(Swordsman, from: South + 16, above: 12, distance: 135, seconds: 1.6f, turn: 10);
        film.At(12.6f).Act(Swordsman, "Damage").Act(Mage, "AtkWait", loop: true);
        // From y + 130 to y - 62 is a run of 192, which leaves him 48 short of the mage.
        film.At(13.1f).Run(Swordsman, Ground(x, y - 62));
        film.At(13.2f).Shot(Between, from: South + 52, above: 15, distance: 150, seconds: 1.6f, turn: 16, glide: 1.1f);
        // The hit falls 0.45 seconds on, at 14.8, where the next cue has the clash and the mage's
        // flinch.
        film.At(14.35f).Cast(Swordsman, RockSplitter, Mage, 0.45f);
        film.At(14.8f).Sound(Clash).Act(Mage, "Damage");
        film.At(15.6f).Act(Swordsman, "Social_bow").Act(Mage, "Social_bow").Say("练好了本事，就过桥去吧。", 2.6f);
        film.At(16.4f).Shot(Between, from: South + 25, above: 13, distance: 900, seconds: 0, glide: 3.2f);
        film.At(18).Act(Swordsman, "Wait", loop: true).Act(Mage, "Wait", loop: true);
    }
}
