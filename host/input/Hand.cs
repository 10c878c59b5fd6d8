using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// Simulates the player's input for tests and bots, and for keys that do the same as a tap. It only taps what a player could tap, so not a
/// button that is covered.
/// </summary>
public sealed class Hand(Run run)
{
    readonly Touch touch = run.Get<Touch>();
    readonly Keys keys = run.Get<Keys>();

    /// <summary>Taps the thing with this name or text.</summary>
    /// <exception cref="InvalidOperationException">There is no such thing, or it is covered.</exception>
    public void Tap(string nameOrText)
    {
        if (!TryTap(nameOrText)) throw new InvalidOperationException(ExplainFailure(nameOrText));
    }

    /// <summary>Like <see cref="Tap"/>, but returns false instead of throwing.</summary>
    public bool TryTap(string nameOrText)
    {
        using var here = run.Enter();
        run.EnsureLayout();
        return Find(nameOrText).AsEnumerable().Reverse().Any(TryTap);
    }

    /// <summary>Taps an area. Used for keys that do the same as a tap, such as Enter.</summary>
    /// <returns>False if the area is covered.</returns>
    public bool TryTap(TapArea area) => touch.TapAreas().Where(candidate => candidate.Area == area).ToArray().Any(TryTap);

    /// <summary>Taps something at random.</summary>
    /// <returns>Its name or text. Null if there is nothing to tap.</returns>
    public string? TapAnything(Random random)
    {
        using var here = run.Enter();
        run.EnsureLayout();
        var candidates = touch.TapAreas().ToArray();
        random.Shuffle(candidates);
        foreach (var candidate in candidates)
        {
            string name = NameOf(candidate.Area);  // the tap may destroy it
            if (TryTap(candidate)) return name;
        }
        return null;
    }

    (TapArea Area, Matrix3x2 ToScreen)[] Find(string nameOrText) =>
        [.. touch.TapAreas().Where(candidate => HasNameOrText(candidate.Area, nameOrText))];

    /// <summary>Taps the first point of the area that isn't covered.</summary>
    bool TryTap((TapArea Area, Matrix3x2 ToScreen) candidate)
    {
        foreach (var pixel in PointsOf(candidate.Area, candidate.ToScreen))
        {
            bool canTap = IsOnScreen(pixel) && touch.FirstUnder(pixel) == candidate.Area;
            if (!canTap) continue;
            TapNow(pixel);
            return true;
        }
        return false;
    }

    /// <summary>Returns why <see cref="Tap"/> can't tap the thing with this name or text.</summary>
    string ExplainFailure(string nameOrText)
    {
        using var here = run.Enter();
        var found = Find(nameOrText);
        if (found.Length == 0) return $"There is nothing to tap called '{nameOrText}'. There are: {TappableNames()}";
        var (area, toScreen) = found[^1];  // the one in front
        var topmost = touch.FirstUnder(Vector2.Transform(area.Middle, toScreen));
        bool isCovered = topmost != null && topmost != area;
        return isCovered ? $"'{nameOrText}' can't be tapped: '{topmost!.Object}' lies on top." : $"'{nameOrText}' lies outside the view.";
    }

    public void TapAt(Vector2 pixel)
    {
        using var here = run.Enter();
        run.EnsureLayout();
        TapNow(pixel);
    }

    void TapNow(Vector2 pixel)
    {
        touch.Press(0, pixel);
        touch.Release(0, pixel);
        touch.HandleEvents();  // now, not in the next frame
    }

    public void Drag(Vector2 from, Vector2 to, int steps = 6)
    {
        using var here = run.Enter();
        touch.Press(0, from);
        for (int i = 1; i <= steps; i++) touch.Move(0, Vector2.Lerp(from, to, i / (float)steps));
        touch.Release(0, to);
        touch.HandleEvents();
    }

    public void Type(string text)
    {
        using var here = run.Enter();
        keys.Type(text);
        keys.HandleEvents();
    }

    /// <summary>Replaces the text of the field.</summary>
    public void TypeAnew(string text)
    {
        keys.Press(EditKey.SelectAll);
        Type(text);
    }

    /// <summary>Presses a key and plays one frame.</summary>
    public void Key(EditKey key)
    {
        using var here = run.Enter();
        keys.Press(key);
        run.Step();
    }

    /// <summary>Presses a key, lets the game run for some seconds, and releases the key.</summary>
    public void Hold(EditKey key, double seconds)
    {
        using var here = run.Enter();
        keys.Hold(key);
        run.Play(seconds);
        keys.Release(key);
        run.Step();
    }

    /// <summary>Presses the mouse button on a pixel, lets the game run for some seconds, and releases the button.</summary>
    public void Hold(Vector2 pixel, double seconds)
    {
        using var here = run.Enter();
        run.EnsureLayout();
        touch.Press(0, pixel);
        run.Play(seconds);
        run.EnsureLayout();
        touch.Release(0, pixel);
        touch.HandleEvents();  // now, not in the next frame
    }

    public void Hold(string nameOrText, double seconds) => Hold(PlaceOf(nameOrText), seconds);

    /// <param name="steps">The steps of the mouse wheel. Up is positive.</param>
    public void Wheel(Vector2 pixel, float steps)
    {
        using var here = run.Enter();
        run.EnsureLayout();
        touch.Mouse = pixel;
        touch.Wheel(pixel, steps);
        touch.HandleEvents();
    }

    /// <summary>The pixel in the middle of the thing with this name or text.</summary>
    public Vector2 PlaceOf(string nameOrText)
    {
        using var here = run.Enter();
        run.EnsureLayout();
        if (Find(nameOrText) is not [.., var (area, toScreen)]) throw new InvalidOperationException(ExplainFailure(nameOrText));
        return Vector2.Transform(area.Middle, toScreen);
    }

    /// <summary>Whether this text can be seen anywhere.</summary>
    public bool Sees(string text) => Labels().Any(label => label.Text.Contains(text, StringComparison.Ordinal));

    IEnumerable<Label> Labels()
    {
        var list = new DrawList(run);
        list.Collect();
        return list.Groups.SelectMany(g => g.Sorted.ToArray()).Select(e => e.Component).OfType<Label>();
    }

    static bool HasNameOrText(TapArea area, string nameOrText) =>
        area.Object.Name.Equals(nameOrText, StringComparison.OrdinalIgnoreCase)
        || area.Object.FindAllBelow<Label>().Any(label => label.Object.ActiveInTree
            && label.Text.Contains(nameOrText, StringComparison.Ordinal));

    static string NameOf(TapArea area) => area.Object.FindBelow<Label>()?.Text ?? area.Object.Name;

    string TappableNames() => string.Join(", ", touch.TapAreas().Select(a => NameOf(a.Area)).Distinct().Take(40));

    /// <summary>The middle of an area, and some points around it. If the middle is covered, a player would tap a part that isn't.</summary>
    static IEnumerable<Vector2> PointsOf(TapArea area, Matrix3x2 toScreen) =>
        from offset in new Vector2[] { new(0, 0), new(.3f, 0), new(-.3f, 0), new(0, .3f), new(0, -.3f) }
        select Vector2.Transform(area.Middle + area.Size * offset, toScreen);

    bool IsOnScreen(Vector2 pixel)
    {
        var size = run.Get<Screen>().Size;
        return pixel.X >= 0 && pixel.Y >= 0 && pixel.X <= size.X && pixel.Y <= size.Y;
    }
}
