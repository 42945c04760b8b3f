using System.Numerics;

namespace Zq.Boot;

/// <summary>Where a line of sight meets the ground, which is known only by its heights.</summary>
internal static class GroundRay
{
    private const float Step = 40;
    private const int Steps = 300, Halvings = 12;

    public const float Reach = Step * Steps;

    /// <summary>The distance along the ray; null when there is no ground within reach.</summary>
    public static float? Find(Vector3 origin, Vector3 direction, Func<Vector3, float> ground)
    {
        for (var i = 1; i <= Steps; i++)
        {
            float above = (i - 1) * Step, below = i * Step;
            if (!Under(below)) continue;
            for (var k = 0; k < Halvings; k++)
            {
                var middle = (above + below) / 2;
                if (Under(middle)) below = middle;
                else above = middle;
            }
            return below;
        }
        return null;

        bool Under(float distance)
        {
            var p = origin + direction * distance;
            return p.Y <= ground(p);
        }
    }
}
