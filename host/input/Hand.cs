using System.Numerics;

namespace Wemble.Host;

/// <summary>A player, for tests and bots: taps only what a player could tap.</summary>
public sealed class Hand(Run run)
{
    readonly Touch touch = run.Get<Touch>();
    readonly Keys keys = run.Get<Keys>();

    /// <summary>Taps what bears this name or these words. Fails when it isn't there or something lies on top.</summary>
    public void Tap(string nameOrWords)
    {
        if (!TryTap(nameOrWords)) throw new InvalidOperationException(WhyNot(nameOrWords));
    }

    /// <summary>For players who look again a little later.</summary>
    public bool TryTap(string nameOrWords)
    {
        using var here = run.Enter();
        run.LayOutUnseen();
        return Find(nameOrWords).AsEnumerable().Reverse().Any(TryTap);
    }

    /// <summary>For a key that stands for a tap: false where something lies on top.</summary>
    public bool TryTap(TapArea area) => touch.Areas().Where(offer => offer.Area == area).ToArray().Any(TryTap);

    /// <summary>Taps any of the things that can be tapped now. Its name or words; null when there is nothing.</summary>
    public string? TapAnything(Random chance)
    {
        using var here = run.Enter();
        run.LayOutUnseen();
        var offers = touch.Areas().ToArray();
        chance.Shuffle(offers);
        foreach (var offer in offers)
        {
            string name = NameOf(offer.Area);
            if (TryTap(offer)) return name;
        }
        return null;
    }

    (TapArea Area, Matrix3x2 Place)[] Find(string nameOrWords) => [.. touch.Areas().Where(a => Bears(a.Area, nameOrWords))];

    bool TryTap((TapArea Area, Matrix3x2 Place) offer)
    {
        foreach (var pixel in PointsOf(offer.Area, offer.Place))
            if (IsOnScreen(pixel) && touch.FirstUnder(pixel) == offer.Area)
            {
                TapNow(pixel);
                return true;
            }
        return false;
    }

    string WhyNot(string nameOrWords)
    {
        using var here = run.Enter();
        if (Find(nameOrWords) is not [.., var (area, place)]) return $"There is nothing to tap called '{nameOrWords}'. There are: {Offers()}";
        var above = touch.FirstUnder(Vector2.Transform(area.Middle, place));
        return above == null || above == area ? $"'{nameOrWords}' lies outside the view." : $"'{nameOrWords}' can't be tapped: '{above.Object}' lies on top.";
    }

    /// <summary>A pixel of the screen.</summary>
    public void TapAt(Vector2 pixel)
    {
        using var here = run.Enter();
        run.LayOutUnseen();
        TapNow(pixel);
    }

    void TapNow(Vector2 pixel)
    {
        touch.Press(0, pixel);
        touch.Release(0, pixel);
        touch.Read();
    }

    public void Drag(Vector2 from, Vector2 to, int steps = 6)
    {
        using var here = run.Enter();
        touch.Press(0, from);
        for (int i = 1; i <= steps; i++) touch.Move(0, Vector2.Lerp(from, to, i / (float)steps));
        touch.Release(0, to);
        touch.Read();
    }

    public void Type(string text)
    {
        using var here = run.Enter();
        keys.Type(text);
        keys.Read();
    }

    /// <summary>In place of what the field holds.</summary>
    public void TypeAnew(string text)
    {
        keys.Press(EditKey.SelectAll);
        Type(text);
    }

    /// <summary>Goes down in the next frame, which it plays.</summary>
    public void Key(EditKey key)
    {
        using var here = run.Enter();
        keys.Press(key);
        run.Step();
    }

    /// <summary>Keeps a key down for so long, which it plays.</summary>
    public void Hold(EditKey key, double seconds)
    {
        using var here = run.Enter();
        keys.Hold(key);
        run.Play(seconds);
        keys.Release(key);
        run.Step();
    }

    /// <summary>Keeps the button down on a pixel for so long, which it plays.</summary>
    public void Hold(Vector2 pixel, double seconds)
    {
        using var here = run.Enter();
        run.LayOutUnseen();
        touch.Press(0, pixel);
        run.Play(seconds);
        run.LayOutUnseen();
        touch.Release(0, pixel);
        touch.Read();
    }

    public void Hold(string nameOrWords, double seconds) => Hold(PlaceOf(nameOrWords), seconds);

    /// <param name="steps">Away from the player is positive.</param>
    public void Wheel(Vector2 pixel, float steps)
    {
        using var here = run.Enter();
        run.LayOutUnseen();
        touch.Mouse = pixel;
        touch.Wheel(pixel, steps);
        touch.Read();
    }

    /// <summary>The pixel in the middle of what bears this name or these words.</summary>
    public Vector2 PlaceOf(string nameOrWords)
    {
        using var here = run.Enter();
        run.LayOutUnseen();
        return Find(nameOrWords) is [.., var (area, place)] ? Vector2.Transform(area.Middle, place) : throw new InvalidOperationException(WhyNot(nameOrWords));
    }

    public bool Sees(string words) => Labels().Any(l => l.Text.Contains(words, StringComparison.Ordinal));

    IEnumerable<Label> Labels()
    {
        var list = new DrawList(run);
        list.Collect();
        return list.Groups.SelectMany(g => g.Sorted.ToArray()).Select(e => e.Component).OfType<Label>();
    }

    static bool Bears(TapArea area, string nameOrWords) =>
        area.Object.Name.Equals(nameOrWords, StringComparison.OrdinalIgnoreCase)
        || area.Object.FindAllBelow<Label>().Any(l => l.Object.ActiveInTree && l.Text.Contains(nameOrWords, StringComparison.Ordinal));

    static string NameOf(TapArea area) => area.Object.FindBelow<Label>()?.Text ?? area.Object.Name;

    string Offers() => string.Join(", ", touch.Areas().Select(a => NameOf(a.Area)).Distinct().Take(40));

    /// <summary>The middle, then points around it: a player finds the free corner too.</summary>
    static IEnumerable<Vector2> PointsOf(TapArea area, Matrix3x2 place) =>
        from away in new Vector2[] { new(0, 0), new(.3f, 0), new(-.3f, 0), new(0, .3f), new(0, -.3f) }
        select Vector2.Transform(area.Middle + area.Size * away, place);

    bool IsOnScreen(Vector2 pixel)
    {
        var size = run.Get<Screen>().Size;
        return pixel.X >= 0 && pixel.Y >= 0 && pixel.X <= size.X && pixel.Y <= size.Y;
    }
}
