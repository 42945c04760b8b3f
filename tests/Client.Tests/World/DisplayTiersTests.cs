/*
 * Checks the quality tiers and the distances at which static things fade out. DisplayTiers is
 * static, so the constructor and Dispose both put it back to tier 1, and the expected numbers
 * count from there. The event test keeps its handler only as long as it needs it.
 */
using System.Numerics;
using Zq.World.Map;
using Zq.World.Render;

namespace Zq.Client.Tests.World;

public sealed class DisplayTiersTests : IDisposable
{
    public DisplayTiersTests() => DisplayTiers.Set(1);
    public void Dispose() => DisplayTiers.Set(1);

    [Fact]
    public void Only_a_real_change_is_told()
    {
        var told = new List<int>();
        void Tell() => told.Add(DisplayTiers.Index);
        DisplayTiers.Changed += Tell;
        // From tier 1, Set(5) is held at the top tier 2, Set(2) then changes nothing, Cycle wraps
        // to 0, StepDown has nowhere to go, "中" names tier 1 and "?" is ignored. That leaves 2, 0,
        // 1.
        DisplayTiers.Set(5);
        DisplayTiers.Set(2);
        DisplayTiers.Cycle();
        Assert.False(DisplayTiers.StepDown());
        DisplayTiers.Set("中");
        DisplayTiers.Set("?");
        DisplayTiers.Changed -= Tell;
        Assert.Equal([2, 0, 1], told);
    }

    [Fact]
    public void Small_things_end_sooner()
    {
        var middle = DisplayTiers.All[1];
        // Sizes up to 100, even negative ones, share the least distance 850; very large ones stop
        // at 1550.
        Assert.Equal([850, 850, 850], new[] { -5f, 0, 100 }.Select(middle.Static3DEnd));
        Assert.Equal(877.7f, middle.Static3DEnd(160), 0.1f);
        Assert.Equal(1550, middle.Static3DEnd(10000), 0.1f);

        // Large ones reach the far plane: out between 6120 and 6480.
        var (end, band) = StaticLod.Distances(500, middle);
        Assert.True(Vector4.Distance(new Vector4(-2, -1, 6120, 6480), DisplayTiers.FadeOut(end, band)) < 0.01f);
    }

    [Fact]
    public void The_fade_after_entry_takes_its_time()
    {
        Assert.Equal(1, DisplayTiers.Scene3DProgress);
        DisplayTiers.BeginSceneTransition(1000);
        Assert.InRange(DisplayTiers.Scene3DProgress, 0, 0.1f);
        DisplayTiers.CompleteSceneTransition();
        Assert.Equal(1, DisplayTiers.Scene3DProgress);
    }

    [Theory]
    [InlineData("TreeLeaves_01", true)]
    [InlineData("Grass_patch", true)]
    [InlineData("Bushido_Hall", true)]
    [InlineData("Wall", false)]
    [InlineData("", false)]
    public void Foliage_is_known_by_its_name(string name, bool foliage) => Assert.Equal(foliage, StaticLod.IsFoliage(name));
}
