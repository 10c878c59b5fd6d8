using System.Numerics;

namespace Wemble.DevTools;

/// <summary>A small child at the machine: clicks, keys and the wheel, anywhere and at once.</summary>
sealed class Romp(Run run)
{
    const int MostFramesBetween = 20;

    readonly Hand hand = new(run);
    readonly Random chance = run.VisualRandom;

    Vector2 Anywhere => run.Get<Screen>().Size * new Vector2(chance.NextSingle(), chance.NextSingle());

    public void DoAnything()
    {
        switch (chance.Next(20))
        {
            case < 9: hand.TapAnything(chance); break;
            case < 14: hand.TapAt(Anywhere); break;
            case 14: hand.Drag(Anywhere, Anywhere); break;
            case 15: hand.Wheel(Anywhere, chance.Next(-5, 6)); break;
            case 16: hand.Hold(Anywhere, seconds: chance.NextDouble()); break;
            case 17: hand.Type(chance.Next(2) == 0 ? "گل" : "<b>{0}"); break;
            default: hand.Key(chance.GetItems(Enum.GetValues<EditKey>(), 1)[0]); break;
        }
        for (int frames = chance.Next(MostFramesBetween); frames > 0; frames--) run.Play(seconds: 1 / 60.0);
    }
}
