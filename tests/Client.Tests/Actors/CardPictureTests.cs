/*
 * Renders one figure 1200 away as a card into an offscreen target and reads the pixels back, to
 * show that a card takes its brightness from the light of the moment and not from the light under
 * which it was made. Seen sets a light, spawns the figure, measures it by day and by night through
 * Brightest and removes it before the next call.
 */
using Zq.Engine;
using Zq.Engine.Graphics;
using Zq.Engine.Scenes;
using Zq.Engine.Tests.Graphics;

namespace Zq.Client.Tests.Actors;

/// <summary>One far figure before black, on software GL.</summary>
public sealed class CardPictureTests
{
    [Fact]
    public void A_card_is_lit_by_the_hour_at_which_it_is_seen()
    {
        using var screen = new Offscreen(64, 64);
        using var r = new ActorRig(screen);
        r.Body("MFighter", "Wait");
        var camera = r.Crowd.Cam!;
        (camera.FieldOfView, camera.Far, camera.Clear, camera.Background) = (4, 2000, CameraClear.Color, Color.Black);
        var sun = new SceneObject("sun").Add<SunLight>();
        r.Director.Init(r.S);

        var (byDay, byNight) = (Seen(takenAtNight: false), Seen(takenAtNight: true));
        Assert.Equal(byDay, byNight);
        Assert.InRange(byDay.Noon, 80, 255);
        // Sun and ambient both fall to 0.3 of their noon strength, hence a band of 0.2 to 0.4
        // around that ratio.
        Assert.InRange(byDay.Midnight, byDay.Noon * 0.2, byDay.Noon * 0.4);

        (int Noon, int Midnight) Seen(bool takenAtNight)
        {
            Light(takenAtNight);
            var o = r.Player(1200);
            o.Heading = 16384;
            r.Director.Spawn(o);
            r.Run(0.1f);
            Assert.Equal("照片", r.Director.Views[o.ObjectId].Lod!.TierName);
            var seen = (Brightest(night: false), Brightest(night: true));
            r.S.World.Remove(o.ObjectId);
            r.Frame();
            return seen;
        }

        int Brightest(bool night)
        {
            Light(night);
            r.Frame();
            // Every fourth byte, alpha, is left out; the black background adds nothing, so the
            // maximum belongs to the figure.
            return screen.Read("card").Where((_, i) => i % 4 != 3).Max();
        }

        void Light(bool night)
        {
            sun.Intensity = night ? 0.3f : 1;
            sun.Scene.Atmosphere.Ambient = Color.Black.Towards(Color.White, 0.4f * sun.Intensity);
        }
    }
}
