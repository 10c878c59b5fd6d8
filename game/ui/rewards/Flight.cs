using System.Numerics;
using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>Lets the picture of a reward fly in an arc to the counter that shows the player's amount of it.</summary>
/// <param name="layer">The picture is added to this object, in front of everything else in it.</param>
/// <param name="size">
/// The longer side of the picture at the start. During the flight it shrinks to the size of the counter's picture.
/// </param>
sealed class Flight(SceneObject layer, Picture picture, float size)
{
    const int MaxPictures = 12;
    const float CounterPictureSize = 74, GroupPictureScale = .6f;

    /// <summary>How far the arc bends to the side, as a share of its length: the least, and how much a random number can add.</summary>
    const float MinBend = .2f, RandomBend = .12f;

    /// <summary>The pictures of a group start within this time.</summary>
    const double GroupStartSeconds = .4;

    /// <summary>Sends a reward to its counter: coins and stars as a group of pictures, all other rewards as one picture.</summary>
    /// <param name="size">The size of the single picture.</param>
    public static void Send(Component screen, RewardItem reward, SceneObject from, Counter to, float size, double seconds)
    {
        var picture = screen.Run.Get<SpriteContainer>().GetRewardIcon(reward.Type)!;
        if (reward.Type is RewardType.Coin or RewardType.Star)
        {
            var flight = new Flight(screen.Object, picture, size * GroupPictureScale);
            screen.Begin(flight.FlyGroup(from.WorldPosition, to, seconds, reward.Value, landed: _ => { }));
        }
        else new Flight(screen.Object, picture, size).FlyOne(from.WorldPosition, to, seconds);
    }

    /// <summary>Sends a single picture to a counter.</summary>
    /// <param name="turns">How many times the picture turns during the flight.</param>
    public Tween FlyOne(Vector3 from, Counter to, double seconds, float turns = 0) =>
        Fly(from, to.Icon.Object.WorldPosition, seconds, turns, Ease.InOutSine).OnEnd(to.Bump);

    /// <summary>Sends a group of pictures to a counter, one after another.</summary>
    /// <param name="seconds">The time until the last picture arrives.</param>
    /// <param name="amount">The amount of the reward. It is divided among the pictures.</param>
    /// <param name="landed">Called when a picture arrives, with its part of the amount.</param>
    public IEnumerator<Wait> FlyGroup(Vector3 from, Counter to, double seconds, int amount, Action<int> landed)
    {
        int pictureCount = Math.Min(amount, MaxPictures);
        double flightSeconds = seconds - GroupStartSeconds;  // the last picture starts later than the first
        for (int i = 0; i < pictureCount; i++)
        {
            // Rounded so that all parts together are the whole amount.
            int part = amount * (i + 1) / pictureCount - amount * i / pictureCount;
            FlyOne(from, to, flightSeconds).OnEnd(() => landed(part));
            yield return Wait.Seconds(GroupStartSeconds / pictureCount);
        }
    }

    /// <summary>Lets a payment fly from a counter to the thing that the player pays for, with one picture for each coin or star.</summary>
    /// <param name="seconds">The time until the last picture arrives.</param>
    public IEnumerator<Wait> FlyPayment(Counter from, Component to, double seconds, int amount, float turns)
    {
        int pictureCount = Math.Clamp(amount, 1, MaxPictures);
        double secondsBetween = GroupStartSeconds / (pictureCount + 1);
        double flightSeconds = seconds - secondsBetween * (pictureCount - 1);  // the last picture starts later than the first
        for (int i = 0; i < pictureCount; i++)
        {
            from.Bump();
            Fly(from.Icon.Object.WorldPosition, to.Object.WorldPosition, flightSeconds, turns, Ease.OutQuad);
            yield return Wait.Seconds(secondsBetween);
        }
    }

    Tween Fly(Vector3 from, Vector3 to, double seconds, float turns, Ease ease)
    {
        var flying = new SceneObject(picture.Name, layer);
        flying.Add(new Sprite(picture) { Pivot = new(.5f), Size = FitInto(size) });
        Vector3 start = layer.ToLocal(from), end = layer.ToLocal(to);
        var path = end - start;
        var sideways = new Vector3(-path.Y, path.X, 0);  // as long as the path, and at a right angle to it
        var bend = sideways * (MinBend + RandomBend * layer.Run.VisualRandom.NextSingle());
        // Bend the arc towards the middle of the screen, which is at (0, 0). Otherwise the picture could fly over the screen's edge.
        var middleOfPath = (start + end) / 2;
        bool bendsOutwards = Vector3.Dot(bend, middleOfPath) > 0;  // middleOfPath points away from (0, 0)
        if (bendsOutwards) bend = -bend;
        return flying.Animate(0, 1, seconds, t =>
        {
            float share = (float)t;
            float height = 4 * share * (1 - share);  // of the arc: 0 at both ends, 1 in the middle
            flying.Position = start + path * share + bend * height;
            flying.Scale = Vector3.One * float.Lerp(1, CounterPictureSize / size, share);
            flying.Angle = 360 * turns * share;
        }).With(ease).OnEnd(flying.Destroy);
    }

    /// <summary>The size of the picture if its longer side is <paramref name="side"/>.</summary>
    Vector2 FitInto(float side) => new Vector2(picture.Width, picture.Height) * (side / Math.Max(picture.Width, picture.Height));
}
