/*
 * Moves a hero's streaks of light. Build makes the lines, each an object with a narrow core trail
 * and a wide glow trail, and leaves them off; Update then moves the running ones by Advance and
 * starts those whose pause is over by Launch. Until is the end of the run while On is set and the
 * end of the pause otherwise. Lengths are parts of the height given to Build, which has to come
 * first, as it also makes the random source.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Zq.Engine;
using Zq.Engine.Basics;
using Zq.Engine.Graphics;
using Zq.Engine.Particles;
using Zq.Engine.Scenes;

namespace Zq.Actor.Effects;

public sealed partial class HeroAura
{
    /// <summary>The streaks of one hero: each runs on a tilted circle for a moment, goes out, and comes again on another.</summary>
    public sealed class Sparks : Component, IUpdate
    {
        private const int AxisTries = 8;

        /// <summary>
        /// About 0.643. A dot product above it means two axes less than 50 degrees apart.
        /// </summary>
        private static readonly float LeastApart = MathF.Cos(float.DegreesToRadians(50));

        private readonly List<Line> _l = [];
        private Random _rnd = null!;
        private float _h;

        private sealed class Line(SceneObject t, TrailRenderer core, TrailRenderer glow)
        {
            public readonly SceneObject T = t;
            public readonly TrailRenderer Core = core, Glow = glow;

            /// <summary>The circle's axis, and two directions in its plane.</summary>
            public Vector3 Axis, U, V;

            /// <summary>Radius, height of the centre, radians a second, and the angle now.</summary>
            public float R, Y, W, A;

            /// <summary>The end of this run or pause.</summary>
            public double Until;
            public bool On;
        }

        public void Build(float h, Material core, Material outer)
        {
            (_h, _rnd) = (h, new Random(RuntimeHelpers.GetHashCode(this)));
            // A Count of zero or less still gives one streak.
            for (var k = 0; k < Math.Max(1, Count); k++)
            {
                // The halo hangs on the streak, so moving the one object carries both trails.
                var streak = new SceneObject("光线" + k, Object);
                var halo = new SceneObject("光晕", streak);
                var line = new Line(streak, Trail(streak, core, h * 0.08f, 0.22f, 1), Trail(halo, outer, h * 0.3f, 0.2f, 0.55f));
                _l.Add(line);
                // Random first pauses keep the streaks from all starting together.
                Off(line, Between(0, 0.4f));
            }
        }

        public void Update()
        {
            foreach (var line in _l)
            {
                if (line.On) Advance(line);
                else if (Time.Now >= line.Until) Launch(line);
            }
        }

        private void Advance(Line line)
        {
            // A run of 0.35 to 0.6 seconds at 9 to 13 radians a second covers about 3.2 to 7.8
            // radians, from half a circle to one and a quarter.
            line.A += Time.Delta * line.W;
            line.T.LocalPosition = Pos(line);
            if (Time.Now >= line.Until) Off(line, Between(0.15f, 0.45f));
        }

        private TrailRenderer Trail(SceneObject o, Material material, float width, float time, float headAlpha)
        {
            var trail = o.Add<TrailRenderer>();
            (trail.Material, trail.Time, trail.MinDistance) = (material, time, _h * 0.02f);
            (trail.HeadWidth, trail.TailWidth) = (width, 0);
            // From white to orange along the trail, while the opacity falls from headAlpha to
            // nothing.
            trail.Colors = new Gradient([(0, Color.White), (1, new Color(1, 0.55f, 0.2f))], [(0, headAlpha), (1, 0)]);
            (trail.CastsShadows, trail.Emitting) = (false, false);
            return trail;
        }

        private static void Off(Line line, float pause)
        {
            // Only stops the laying of new trail; what is already laid is left to fade, and Launch
            // clears the rest.
            line.On = line.Core.Emitting = line.Glow.Emitting = false;
            line.Until = Time.Now + pause;
        }

        private void Launch(Line line)
        {
            line.Axis = AxisFor(line);
            var level = Vector3.Cross(line.Axis, Vector3.UnitY);
            // For an upright axis the cross product is near zero and can't be normalised. AxisFor
            // tilts by at least 15 degrees, which gives a length of 0.26 or more.
            line.U = level.Length() < 0.01f ? Vector3.UnitX : Vector3.Normalize(level);
            line.V = Vector3.Cross(line.Axis, line.U);
            (line.R, line.Y) = (_h * Between(0.7f, 1), _h * Between(0.8f, 1.3f));
            (line.W, line.A) = (Between(9, 13) * (_rnd.Next(2) == 1 ? -1 : 1), Between(0, MathF.Tau));
            // The jump to the new circle comes before the clearing, and emission after both;
            // otherwise a trail would be drawn across from the old place.
            line.T.LocalPosition = Pos(line);
            line.Core.Clear();
            line.Glow.Clear();
            line.On = line.Core.Emitting = line.Glow.Emitting = true;
            line.Until = Time.Now + Between(0.35f, 0.6f);
        }

        /// <summary>Well apart from the other streaks' axes, if a few tries find such a one.</summary>
        private Vector3 AxisFor(Line line)
        {
            for (var tries = 1; ; tries++)
            {
                // The axis leans 15 to 75 degrees from upright, so no circle lies flat or stands
                // quite on edge.
                var (aside, up) = MathF.SinCos(float.DegreesToRadians(Between(15, 75)));
                var (sin, cos) = MathF.SinCos(Between(0, MathF.Tau));
                var axis = new Vector3(aside * cos, up, aside * sin);
                // The eighth try is taken as it is, so the loop ends even when many streaks leave
                // no room.
                if (tries == AxisTries || IsApart(axis, line)) return axis;
            }
        }

        private bool IsApart(Vector3 axis, Line line)
        {
            // The sign of the product is dropped, since opposite axes share one plane. A line not
            // yet launched has a zero axis and hinders none; a pausing one still counts with its
            // last.
            foreach (var other in _l)
                if (other != line && MathF.Abs(Vector3.Dot(axis, other.Axis)) > LeastApart) return false;
            return true;
        }

        private static Vector3 Pos(Line line) => new Vector3(0, line.Y, 0) + line.R * (line.U * MathF.Cos(line.A) + line.V * MathF.Sin(line.A));

        private float Between(float least, float most) => least + (most - least) * _rnd.NextSingle();
    }
}
