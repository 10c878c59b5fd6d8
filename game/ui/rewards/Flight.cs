using System.Numerics;
using Wemble.Host;

namespace Wemble.Ui;

/// <summary>Won things fly in an arc to the counter that counts them.</summary>
static class Flight
{
    /// <summary>How far the arc swings aside, in shares of the way.</summary>
    const float Bend = .22f;

    /// <summary>A copy of a picture on its way over everything in the dialog; it is gone when it arrives.</summary>
    /// <param name="size">Its longer side at the start.</param>
    /// <param name="goalSize">And where it arrives.</param>
    public static Tween Fly(SceneObject over, Picture picture, Vector3 from, Vector3 to, float size, float goalSize, double seconds)
    {
        var flying = new SceneObject(picture.Name, over);
        flying.Add(new Sprite(picture) { Pivot = new(.5f), Size = new(size) });
        Vector3 start = over.ToLocal(from), end = over.ToLocal(to), way = end - start;
        var aside = new Vector3(-way.Y, way.X, 0) * (way.X > 0 ? Bend : -Bend);
        return flying.Value(0, 1, seconds, t =>
        {
            float share = (float)t;
            flying.Position = start + way * share + aside * (4 * share * (1 - share));
            flying.Scale = Vector3.One * float.Lerp(1, goalSize / size, share);
        }).With(Ease.InOutSine).OnEnd(flying.Destroy);
    }
}
