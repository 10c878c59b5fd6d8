/*
 * Walks a figure back and forth without end: it rests for a random 3 to 8 seconds, turns, crosses
 * at an even pace, then swaps the two ends.
 */
using System.Numerics;
using Wemble.Host;

namespace Wemble.Meta;

/// <summary>To and fro between two places of the garden, with a rest at each end.</summary>
sealed class Walk(Puppet figure, Vector2 from, Vector2 to, float tilesASecond, string resting = "idle") : Component
{
    const double ShortRest = 3, LongRest = 8;

    protected override void Created() => Town.Stand(Object, from);
    protected override void Started() => Begin(Stroll());

    IEnumerator<Wait> Stroll()
    {
        var (here, there) = (from, to);
        while (true)
        {
            figure.Play(resting);
            yield return Wait.Seconds(ShortRest + Run.Show.NextDouble() * (LongRest - ShortRest));
            figure.Play("walk");
            Town.Face(Object, there - here);
            var start = here;
            var way = there - here;
            // Distance over speed gives the duration: 6.7 tiles at .42 a second take about 16
            // seconds. Linear easing keeps the pace even.
            yield return Wait.For(Object.Value(0, 1, way.Length() / tilesASecond, share => Town.Stand(Object, start + way * (float)share)).With(Ease.Linear));
            (here, there) = (there, here);
        }
    }
}
