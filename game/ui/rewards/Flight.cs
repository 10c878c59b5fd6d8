using System.Numerics;
using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>What was won flies in an arc to the counter that counts it.</summary>
/// <param name="over">Flies in front of everything below this object.</param>
/// <param name="size">Its longer side at the start; it shrinks to the counter's picture.</param>
sealed class Flight(SceneObject over, Picture picture, float size)
{
    const int MostTogether = 12;
    const float CounterSize = 74, HandfulShare = .6f, Bend = .2f, BendMore = .12f;
    const double LeaveWithin = .4;

    /// <summary>A reward goes to its counter in the usual way: coins and stars as a handful, all else as one picture.</summary>
    /// <param name="size">Of that one picture.</param>
    public static void Send(Component screen, RewardItem reward, SceneObject from, Counter to, float size, double seconds)
    {
        var picture = screen.Run.Get<SpriteContainer>().GetRewardIcon(reward.Type)!;
        if (reward.Type is RewardType.Coin or RewardType.Star)
            screen.Begin(new Flight(screen.Object, picture, size * HandfulShare).FlyGroup(from.WorldPosition, to, seconds, reward.Value, _ => { }));
        else new Flight(screen.Object, picture, size).FlyOne(from.WorldPosition, to, seconds);
    }

    /// <summary>One picture for all of it.</summary>
    public Tween FlyOne(Vector3 from, Counter to, double seconds, float turns = 0) =>
        Fly(from, to.Icon.Object.WorldPosition, seconds, turns, Ease.InOutSine).OnEnd(to.Bump);

    /// <summary>The other way: a price leaves its counter, a picture for each piece of it. The last one lands after so many seconds.</summary>
    public IEnumerator<Wait> FlyPayment(Counter from, Component on, double seconds, int amount, float turns)
    {
        int together = Math.Clamp(amount, 1, MostTogether);
        double between = LeaveWithin / (together + 1);
        for (int i = 0; i < together; i++)
        {
            from.Bump();
            Fly(from.Icon.Object.WorldPosition, on.Object.WorldPosition, seconds - between * (together - 1), turns, Ease.OutQuad);
            yield return Wait.Seconds(between);
        }
    }

    Tween Fly(Vector3 from, Vector3 to, double seconds, float turns, Ease ease)
    {
        var flying = new SceneObject(picture.Name, over);
        flying.Add(new Sprite(picture) { Pivot = new(.5f), Size = FitTo(size) });
        Vector3 start = over.ToLocal(from), end = over.ToLocal(to), way = end - start;
        var aside = new Vector3(-way.Y, way.X, 0) * (Bend + BendMore * over.Run.VisualRandom.NextSingle());
        if (Vector3.Dot(aside, start + end) > 0) aside = -aside;  // through the middle of the screen, not past its edges
        return flying.Value(0, 1, seconds, t =>
        {
            float share = (float)t;
            flying.Position = start + way * share + aside * (4 * share * (1 - share));
            flying.Scale = Vector3.One * float.Lerp(1, CounterSize / size, share);
            flying.Angle = 360 * turns * share;
        }).With(ease).OnEnd(flying.Destroy);
    }

    Vector2 FitTo(float side) => new Vector2(picture.Width, picture.Height) * (side / Math.Max(picture.Width, picture.Height));

    /// <summary>A handful, one after the other. Each brings its share of the amount; the last one lands after so many seconds.</summary>
    public IEnumerator<Wait> FlyGroup(Vector3 from, Counter to, double seconds, int amount, Action<int> landed)
    {
        int together = Math.Min(amount, MostTogether);
        for (int i = 0; i < together; i++)
        {
            int share = amount * (i + 1) / together - amount * i / together;
            FlyOne(from, to, seconds - LeaveWithin).OnEnd(() => landed(share));
            yield return Wait.Seconds(LeaveWithin / together);
        }
    }
}
