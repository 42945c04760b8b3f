/*
 * Renders name plates into an offscreen picture and looks for bright pixels, to see whether a name
 * gets its letters once one huge sign has used up the room for them. An ordinary plate, the
 * player's own and the selected one are then added in turn. The ordinary one must stay without
 * letters and the other two must have them.
 */
using System.Numerics;
using Zq.Client.Tests.Actors;
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.Tests.Graphics;
using Zq.UI.Hud;

namespace Zq.Client.Tests.Hud;

/// <summary>Names before black, on software GL.</summary>
public sealed class NamePlatePictureTests
{
    [Fact]
    public void TheOwnNameAndTheTargetsHaveLettersWhenOthersHaveTakenAllRoom()
    {
        using var screen = new Offscreen(108, 108);
        using var r = new ActorRig(screen);
        var plates = new SceneObject("plates").Add<NamePlates>();
        (plates.Cam, plates.PixelHeight) = (r.Crowd.Cam!, 200);
        (plates.Cam.Clear, plates.Cam.Background) = (CameraClear.Color, Color.Black);
        NamePlates.Plate Add(string text) => plates.Add(new SceneObject("somebody") { Position = new Vector3(0, 0, 100) }, text, 0);
        bool Shows(NamePlates.Plate plate)
        {
            r.Frame();
            // Steps through the first of each pixel's four values. The background is black, so a
            // value above 128 can come from letters.
            var lit = screen.Read("names").Where((_, i) => i % 4 == 0).Any(red => red > 128);
            // Removed before the next plate is added, so that each picture tests one name.
            plates.Remove(plate);
            return lit;
        }

        // A hundred different characters at scale 40 claim the room. The sign is black on black,
        // so it can't be mistaken for a lit name.
        var sign = Add(string.Concat(Enumerable.Range(0x4E00, 100).Select(code => (char)code)));
        (sign.Scale, sign.Color) = (40, Color.Black);
        sign.Target.Position = new Vector3(0, 40, 100);   // above the others, which it would lift off the screen
        // Gives the sign time to take its room before the others ask for theirs.
        for (var i = 0; i < 60; i++) r.Frame();
        Assert.Equal((false, true, true), (Shows(Add("甲")), Shows(plates.Own = Add("乙")), Shows(plates.Selected = Add("丙"))));
    }
}
