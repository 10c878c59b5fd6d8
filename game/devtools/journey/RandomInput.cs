using System.Numerics;

namespace Wemble.DevTools;

/// <summary>Random clicks, keys and wheel turns, as if a small child played with the mouse and the keyboard.</summary>
sealed class RandomInput(Run run)
{
    const int MaxFramesToWait = 20;

    readonly Hand hand = new(run);
    readonly Random random = run.VisualRandom;

    /// <summary>Does one random thing, and then waits for a few frames.</summary>
    public void DoAnything()
    {
        switch (random.Next(20))
        {
            case < 9: hand.TapAnything(random); break;
            case < 14: hand.TapAt(DrawPosition()); break;
            case 14: hand.Drag(DrawPosition(), DrawPosition()); break;
            case 15: hand.Wheel(DrawPosition(), random.Next(-5, 6)); break;
            case 16: hand.Hold(DrawPosition(), seconds: random.NextDouble()); break;
            case 17: hand.Type(random.Next(2) == 0 ? "گل" : "<b>{0}"); break;  // a text with markup, in case the game interprets it
            default: hand.Key(random.GetItems(Enum.GetValues<EditKey>(), 1)[0]); break;
        }
        int frameCount = random.Next(MaxFramesToWait);
        for (int frame = 0; frame < frameCount; frame++) run.Play(seconds: 1 / 60.0);
    }

    Vector2 DrawPosition() => run.Get<Screen>().Size * new Vector2(random.NextSingle(), random.NextSingle());
}
