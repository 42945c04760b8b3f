/*
 * Covers the time before the world is entered: the character list, the choice of a character,
 * templates for new ones, the server's question and the game clock. A list replaces the one before
 * it, and a selection then looks for its character in that list.
 */
using Zq.Core.Tests.Packets;

namespace Zq.Core.Tests.State;

public class LobbyTests
{
    /// <summary>
    /// Only the fields that the tests read have values: place 10, 20, 30, level 7 and class 53. The
    /// order must stay, as a packet has no field names.
    /// </summary>
    private static string Character(string name, int id) =>
        $"S={name} D={id} S B12 D D D D D=10 D=20 D=30 F F D Q F D=7 B40 26*{{D}} D D D F F D=0 D=53 D=1 C=3 B44";

    [Fact]
    public void ListIsReplacedAndASelectedCharacterGoesOnIntoTheWorld()
    {
        var t = new TestSession().Receive(
            $"09 D=1 D=7 C {Character("旧", 4)}",
            $"09 D=2 D=7 C {Character("甲", 5)} {Character("乙", 6)}");
        Assert.Equal("0 甲, 1 乙", string.Join(", ", t.State.Lobby.Characters.Select(c => $"{c.Slot} {c.Name}")));
        Assert.Equal("乙 Lv7 职业53 @(10,20,30)", t.State.Lobby.Characters[1].ToString());
        Assert.Equal("角色列表：2 个", Assert.Single(t.Log));

        // Starts at -1 so that 0 proves two things: the event was raised, and it came before the
        // reply was sent.
        var sentBefore = -1;
        t.State.Lobby.CharacterSelected += _ => sentBefore = t.Sent.Count;
        // Id 6 is in the list, so that very object is selected and gets the new class 88.
        t.Receive("0B S=乙 D=6 S B12 D D D=88 D D=40 D=50 D=60 D D D");
        Assert.Same(t.State.Lobby.Characters[1], t.State.Lobby.Selected);
        Assert.Equal(88, t.State.Lobby.Selected!.ClassId);
        Assert.Equal(0, sentBefore);
        Assert.StartsWith("1100", Assert.Single(t.Sent));

        // Id 9 isn't in the list. The character is still selected and answered, but the list
        // doesn't grow.
        t.Receive("0B S=丙 D=9 S B12 D D D D D D D");
        Assert.Equal("丙", t.State.Lobby.Selected!.Name);
        Assert.Equal(2, t.State.Lobby.Characters.Count);
        Assert.Single(t.Sent);
    }

    [Fact]
    public void ACutListKeepsItsWholeRecords()
    {
        // The declared 9999999 is no guide; reading stops at the end of the packet, and the second
        // record, which has only a name, is dropped.
        var t = new TestSession().Receive($"09 D=9999999 D=7 C {Character("甲", 5)} S=乙");
        Assert.Single(t.State.Lobby.Characters);
        Assert.Empty(t.Raised);

        // A template takes 20 numbers, so the 50 sent make two whole ones out of the three
        // declared.
        t.Receive("0D D=3 20*{D} 20*{D} 10*{D}");
        Assert.Equal(2, t.State.LobbyExtra.Templates.Count);
        Assert.Equal(["LobbyExtra.Changed"], t.Raised);
    }

    [Fact]
    public void TheServersQuestionIsAnsweredAtOnce() => Assert.Equal(["B1"], new TestSession().Receive("D9 D=77").Sent);

    /// <summary>
    /// The second number is how many game minutes pass in a real one: 600 becomes 606 after 60
    /// seconds at 6. Zero or a missing value counts as 6. The minute stays within 0 to 1439 both
    /// ways: 1439 + 1 gives 0, and a clock set back 60 seconds gives 0 - 6 = 1434.
    /// </summary>
    [Theory]
    [InlineData("", 0, 720)]
    [InlineData("F2 D=600 D=6", 60, 606)]
    [InlineData("F2 D=1439 D=6", 10, 0)]
    [InlineData("F2 D=600 D=0", 60, 606)]
    [InlineData("F2 D=600", 60, 606)]
    [InlineData("F2 D=0 D=6", -60, 1434)]
    public void GameClockRunsOn(string packet, int secondsLater, int minute)
    {
        var now = new DateTime(2020, 1, 1, 12, 0, 0, DateTimeKind.Utc);
        Clock.Use(() => now);
        var t = new TestSession();
        if (packet != "") t.Receive(packet);
        now = now.AddSeconds(secondsLater);
        Assert.Equal(minute, t.State.Map.GameMinute);
    }
}
