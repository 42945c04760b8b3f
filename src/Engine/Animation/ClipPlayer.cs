using Zq.Engine.Scenes;

namespace Zq.Engine.Animation;

/// <summary>
/// Moves the objects below its own by clips. One clip is current; while it fades in, those before it fade
/// out, and each object takes the mean of the clips that move it.
/// </summary>
public sealed class ClipPlayer : Component, ILiveItem
{
    private List<Track> _playing = [];
    private Stack<Track> _spare = [];
    private Track? _current;
    private Pose? _pose;

    int ILiveItem.LiveSlot { get; set; } = -1;

    /// <summary>A clip on this player: everything that differs from player to player.</summary>
    private sealed class Track
    {
        public Clip Clip = null!;
        public int[] Nodes = [];
        public double Time;          // not wrapped
        public float Speed = 1, Weight, Target, Fade;
        public bool Loop;

        public bool Ended => !Loop && Time >= Clip.Length;

        /// <summary>The time within the clip.</summary>
        public float At => !Loop ? (float)Time : Clip.Length > 0 ? (float)(Time - Math.Floor(Time / Clip.Length) * Clip.Length) : 0;

        public Track Copy() => (Track)MemberwiseClone();
    }

    public Clip? Current => _current?.Clip;
    public bool Looping => _current is { Loop: true };

    /// <summary>Seconds that the current clip has played, not wrapped at its end; 0 without one.</summary>
    public double Time
    {
        get => _current?.Time ?? 0;
        set
        {
            if (_current == null) return;
            _current.Time = value;
            Refresh();
        }
    }

    /// <summary>Of the current clip; 0 freezes it.</summary>
    public float Speed
    {
        get => _current?.Speed ?? 0;
        set
        {
            if (_current != null) _current.Speed = value;
        }
    }

    /// <summary>The objects that clips move, bones first of all. Made at the first use.</summary>
    public Pose Pose => _pose ??= new Pose(Object);

    /// <summary>Takes in objects that came or went since the pose was made. A prototype does it once for all its clones.</summary>
    public void Bind()
    {
        _pose = new Pose(Object);
        foreach (var track in _playing) track.Nodes = _pose.Layout.Bind(track.Clip);
    }

    /// <summary>
    /// Makes a clip the current one. It goes on from where it is unless <paramref name="restart"/> is set, it
    /// has ended, or it had faded out. Without <paramref name="loop"/> its last pose stays.
    /// </summary>
    public void Play(Clip clip, bool loop, bool restart = false, float fade = 0)
    {
        var track = Find(clip);
        if (track == null)
        {
            track = _spare.TryPop(out var spare) ? spare : new Track();
            (track.Clip, track.Nodes, track.Time, track.Weight) = (clip, Pose.Layout.Bind(clip), 0, 0);
            _playing.Add(track);
        }
        else if (restart || track.Ended) track.Time = 0;
        track.Loop = loop;
        track.Speed = 1;
        FadeTo(track, fade);
        Refresh();
    }

    public void SkipToEnd()
    {
        if (_current != null) Time = _current.Clip.Length;
    }

    /// <summary>Follows the other one's time when both play the same clip and have drifted apart.</summary>
    public void SyncTime(ClipPlayer other, double tolerance = 0.03)
    {
        if (Current != null && Current == other.Current && Math.Abs(Time - other.Time) > tolerance) Time = other.Time;
    }

    /// <summary>Moves the clock and the objects.</summary>
    internal void Step(float seconds)
    {
        if (_playing.Count == 0) return;
        for (var i = _playing.Count - 1; i >= 0; i--)
        {
            var track = _playing[i];
            track.Time += seconds * track.Speed;
            var step = track.Fade > 0 ? seconds / track.Fade : 1;
            track.Weight = track.Weight < track.Target ? MathF.Min(track.Target, track.Weight + step) : MathF.Max(track.Target, track.Weight - step);
            if (track.Weight > 0 || track == _current) continue;
            _playing.RemoveAt(i);   // begins at 0 when it is played again
            _spare.Push(track);
        }
        Sample();
    }

    private Track? Find(Clip clip)
    {
        foreach (var track in _playing)
            if (track.Clip == clip) return track;
        return null;
    }

    private void FadeTo(Track track, float seconds)
    {
        _current = track;
        if (seconds <= 0 || _playing.Count == 1)
        {
            foreach (var other in _playing)
                if (other != track) _spare.Push(other);
            _playing.Clear();
            _playing.Add(track);
            track.Weight = track.Target = 1;
            return;
        }
        foreach (var other in _playing) (other.Target, other.Fade) = (other == track ? 1 : 0, seconds);
    }

    /// <summary>A change after the frame's animation pass would be seen a frame late.</summary>
    private void Refresh()
    {
        if (IsLive && Scene.AnimatedFrame == Basics.Time.Frame) Sample();
    }

    private void Sample()
    {
        if (_playing.Count == 0) return;
        var nodes = Pose.Nodes;
        if (_playing.Count == 1) PoseSampler.Apply(_playing[0].Clip, _playing[0].Nodes, _playing[0].At, nodes);
        else
        {
            PoseSampler.Begin(nodes.Length);
            foreach (var track in _playing)
                if (track.Weight > 0) PoseSampler.Mix(track.Clip, track.Nodes, track.At, track.Weight);
            PoseSampler.End(nodes);
        }
        Object.Invalidate();
    }

    protected internal override void OnEnabled()
    {
        Scene.Players.Add(this);
        Refresh();
    }

    protected internal override void OnDisabled() => Scene.Players.Remove(this);

    protected internal override void OnCloned(CloneMap map)
    {
        ((ILiveItem)this).LiveSlot = -1;
        var current = _current == null ? -1 : _playing.IndexOf(_current);
        (_playing, _spare) = (_playing.ConvertAll(static t => t.Copy()), []);
        _current = current < 0 ? null : _playing[current];
        if (_pose == null) return;
        if (_pose.For(map) is { } pose) _pose = pose;
        else Bind();
    }
}
