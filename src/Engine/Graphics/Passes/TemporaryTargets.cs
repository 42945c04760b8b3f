/*
 * Keeps released render textures for reuse: Take removes a match from the free list or makes a new
 * one, and Release puts it back. Dispose reaches only free targets, not those still taken.
 */
using Zq.Engine.Basics;

namespace Zq.Engine.Graphics;

/// <summary>Pictures that are needed for a moment. What they hold when they are taken is left from their last use.</summary>
public sealed class TemporaryTargets : IDisposable
{
    private const int IdleFrames = 600;

    private readonly List<(RenderTexture Target, int Since)> _free = [];

    public RenderTexture Take(int width, int height, bool depth)
    {
        for (var i = 0; i < _free.Count; i++)
        {
            var target = _free[i].Target;
            if ((target.Width, target.Height, target.HasDepth) != (width, height, depth)) continue;
            _free.RemoveAt(i);
            return target;
        }
        return new RenderTexture(width, height, name: "temporary") { HasDepth = depth };
    }

    public void Release(RenderTexture target) => _free.Add((target, Time.Frame));

    internal void DropIdle()
    {
        // Release appends, so the longest idle stand first and the loop may stop early. Released
        // in frame 100, a target can be dropped from frame 701 on.
        while (_free.Count > 0 && Time.Frame - _free[0].Since > IdleFrames)
        {
            _free[0].Target.Dispose();
            _free.RemoveAt(0);
        }
    }

    public void Dispose()
    {
        foreach (var (target, _) in _free) target.Dispose();
        _free.Clear();
    }
}
