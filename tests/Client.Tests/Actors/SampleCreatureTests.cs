/*
 * Checks the sample creatures against the numbers they have to fit: the list of ids, the speeds of
 * walking and running, and the ground. Beasts() joins an npc to its Beast and to a figure drawn
 * from it; the tests of feet and of death sample the beast's motions at fractions from 0 to 1 and
 * measure joints in those poses. Bestiary entries that are no Beast meet only the comparison of
 * ids.
 */
using System.Numerics;
using Zq.Sandbox.Actors;
using Zq.Sandbox.Creatures;
using Zq.Sandbox.Data;

namespace Zq.Client.Tests.Actors;

public class SampleCreatureTests
{
    [Fact]
    public void Every_npc_has_one_model() => Assert.Equal(Npcs.All.Select(npc => npc.Id).Order(), Bestiary.All.Keys.Concat(Townsfolk.Ids).Order());

    [Fact]
    public void Feet_on_the_ground_go_back_at_the_speed_that_the_server_gives()
    {
        const int Steps = 200;
        foreach (var (npc, beast, figure) in Beasts().Where(one => one.Beast is FourLegs or ManyLegs))
            foreach (var (clip, speed) in new[] { ("Walk", Stature.Of(npc).WalkSpeed), ("Run", Stature.Of(npc).RunSpeed) })
            {
                var motion = beast.Motions(npc, figure).First(motion => motion.Name == clip);
                var poses = Enumerable.Range(0, Steps + 1).Select(step => motion.At((float)step / Steps)).ToList();
                foreach (var foot in figure.Skeleton.Joints.Where(joint => joint.Name.EndsWith("2_R")))
                {
                    var toes = poses.Select(pose => figure.Carried(pose, foot.Name, foot.Place with { Y = 0 }) * beast.Size).ToList();
                    var planted = toes.Zip(toes.Skip(1)).Where(pair => pair.First.Y < 0.01f && pair.Second.Y < 0.01f).ToList();
                    // The clip runs on the spot, so a planted foot has to go back along Z by speed
                    // * Seconds / Steps in one step. Adding that way leaves zero for a perfect
                    // step; what remains is summed as the slip.
                    var slip = planted.Sum(pair => (pair.Second - pair.First + Vector3.UnitZ * speed * motion.Seconds / Steps).Length());
                    Assert.True(planted.Count > Steps / 10 && slip < 1, $"{npc.Id} {clip} {foot.Name}: down for {planted.Count} steps, slides by {slip}");
                }
            }
    }

    [Fact]
    public void The_dead_lie_on_the_ground_as_they_fell()
    {
        foreach (var (npc, beast, figure) in Beasts())
        {
            var clips = beast.Motions(npc, figure).ToDictionary(motion => motion.Name);
            Pose fallen = clips["Death"].At(1), lying = clips["DeathWait"].At(0.3f);
            Assert.InRange(figure.Lowest(lying), -1, 0);
            Assert.All(figure.Skeleton.Joints,
                joint => Assert.True(Vector3.Distance(fallen.PlaceOf(joint.Name), lying.PlaceOf(joint.Name)) < 0.1f, $"{npc.Id}"));
        }
    }

    private static IEnumerable<(Npc Npc, Beast Beast, Figure Figure)> Beasts() =>
        Bestiary.All.Where(entry => entry.Value is Beast).Select(entry => (Npcs.Get(entry.Key), (Beast)entry.Value, ((Beast)entry.Value).Drawn()));
}
