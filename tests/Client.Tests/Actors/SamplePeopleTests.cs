/*
 * Checks the motions of players against the ground and against the tables that name them. One test
 * follows the ball of the right foot through a folk's repertoire, in 101 poses a motion, and
 * measures how deep it sinks and how far it slides. The other gathers the motions by name and
 * compares them with the skill sequences and the cast peaks.
 */
using System.Numerics;
using Zq.Actor.Presence;
using Zq.Sandbox.Actors;

namespace Zq.Client.Tests.Actors;

public class SamplePeopleTests
{
    [Theory]
    [InlineData("MFighter")]
    [InlineData("FElf")]
    [InlineData("MOrc")]
    [InlineData("MDwarf")]
    public void Feet_stay_out_of_the_ground_and_do_not_slide_on_it(string key)
    {
        var folk = Folk.Get(key);
        float size = folk.Physique.Scale("Foot").Y;
        foreach (var motion in Repertoire.OfPlayer(folk))
        {
            const int Steps = 100;
            float speed = motion.Name.StartsWith("Run") ? Repertoire.PlayerRun : motion.Name.StartsWith("Walk") ? Repertoire.PlayerWalk : 0;
            var balls = Enumerable.Range(0, Steps + 1).Select(step => motion.At((float)step / Steps))
                .Select(pose => pose.PlaceOf("Foot_R") + Vector3.Transform(new Vector3(0, -Physique.AnkleY, 3.4f) * size, pose.TurnOf("Foot_R"))).ToList();
            Assert.True(balls.All(ball => ball.Y > -0.3f), $"{motion.Name} sinks to {balls.Min(ball => ball.Y)}");
            // Speed 0 is a motion on the spot. Of those only attacks and waits must keep the
            // planted foot still; the others are held to the height alone.
            if (speed == 0 && !motion.Name.StartsWith("Atk") && !motion.Name.StartsWith("Wait")) continue;

            var planted = balls.Zip(balls.Skip(1)).Where(pair => pair.First.Y < 0.01f && pair.Second.Y < 0.01f).ToList();
            Assert.NotEmpty(planted);
            float slip = planted.Sum(pair => (pair.Second - pair.First + Vector3.UnitZ * speed * motion.Seconds / Steps).Length());
            Assert.True(slip < 0.6f, $"{motion.Name} slides by {slip}");
        }
    }

    [Fact]
    public void Every_clip_that_the_tables_name_is_there_and_long_enough_for_its_peak()
    {
        var clips = Folk.All.SelectMany(Repertoire.OfPlayer).ToDictionary(motion => motion.Name, motion => motion.Seconds);
        // Skips the first line and takes the fifth column, where clip names are joined by ">".
        var named = SkillMoves.Sequences().Split('\n', StringSplitOptions.RemoveEmptyEntries).Skip(1).SelectMany(line => line.Split('\t')[4].Split('>'));
        Assert.Empty(named.Except(clips.Keys));
        Assert.All(clips, clip => Assert.True(CastPeaks.Of(clip.Key) < clip.Value, clip.Key));
    }
}
