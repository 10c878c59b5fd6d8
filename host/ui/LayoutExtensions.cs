using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Methods for the parts of a screen. Most of them set a property of the part's <see cref="PartLayout"/> and return the part, so that calls
/// can be chained.
/// </summary>
public static class LayoutExtensions
{
    public static PartLayout Layout(this Component part) =>
        part.Object.Find<PartLayout>()
        ?? throw new InvalidOperationException($"'{part.Object.Name}' is no part of a screen: it has no layout.");

    public static T Size<T>(this T part, float width, float height) where T : Component
    {
        var layout = part.Layout();
        layout.Width = width;
        layout.Height = height;
        return part;
    }

    public static T Wide<T>(this T part, float width) where T : Component
    {
        part.Layout().Width = width;
        return part;
    }

    public static T High<T>(this T part, float height) where T : Component
    {
        part.Layout().Height = height;
        return part;
    }

    /// <summary>Sets the smallest size that the part asks for.</summary>
    public static T AtLeast<T>(this T part, float width, float height = 0) where T : Component
    {
        part.Layout().MinSize = new(width, height);
        return part;
    }

    /// <summary>Makes the part grow into the free space of its row or column. Several growing parts divide it by their shares.</summary>
    public static T Grow<T>(this T part, float share = 1) where T : Component
    {
        part.Layout().Grow = share;
        return part;
    }

    /// <summary>Makes the part as wide as its column, as high as its row, or as large as its layers.</summary>
    public static T Fill<T>(this T part) where T : Component
    {
        part.Layout().Fills = true;
        return part;
    }

    /// <summary>Scales the part until it covers all of its layers. It keeps its proportions.</summary>
    public static T Cover<T>(this T part) where T : Component
    {
        part.Layout().IsScaledToCover = true;
        return part;
    }

    /// <summary>Sets the empty space between the part's edges and its content.</summary>
    public static T Pad<T>(this T part, float x, float y) where T : Component => part.Pad(x, y, x, y);

    public static T Pad<T>(this T part, float start, float top, float end, float bottom) where T : Component
    {
        part.Layout().Pad = new(start, top, end, bottom);
        return part;
    }

    /// <summary>Aligns the part to a side of its column or layers. The lines of a text are aligned to that side too.</summary>
    public static T To<T>(this T part, Side side) where T : Component
    {
        part.Layout().Side = side;
        if (part is Label label) label.Side = side;
        return part;
    }

    /// <summary>Aligns the part to the top of its row or layers.</summary>
    public static T AtTop<T>(this T part) where T : Component => part.AlignVertically(0);

    /// <summary>Aligns the part to the bottom of its row or layers.</summary>
    public static T AtBottom<T>(this T part) where T : Component => part.AlignVertically(1);

    /// <param name="share">0 is the top of the row or layers, 1 the bottom.</param>
    public static T AlignVertically<T>(this T part, float share) where T : Component
    {
        part.Layout().VerticalShare = share;
        return part;
    }

    /// <summary>
    /// Pins the part to a point of its box. <c>At(1, 0, -24, 24)</c>, for example, puts it into the upper corner where lines end, 24 pixels
    /// away from both edges. x counts in reading direction, y downwards.
    /// </summary>
    public static T At<T>(this T part, float x, float y, float dx = 0, float dy = 0) where T : Component
    {
        part.Layout().Pin = new(x, y, dx, dy);
        return part;
    }

    /// <summary>Gives the part a background of one colour.</summary>
    public static T On<T>(this T part, SKColor colour, float cornerRadius = 0) where T : Component
    {
        part.Object.AddBehind(new Plate { Colour = colour, CornerRadius = cornerRadius });
        return part;
    }

    /// <summary>Gives the part a background picture, such as a panel, a button or a ribbon.</summary>
    /// <param name="picture">The picture's name.</param>
    public static T On<T>(this T part, string picture) where T : Component => part.On(part.Run.Get<Pictures>().Of(picture));

    public static T On<T>(this T part, Picture picture) where T : Component
    {
        part.Object.AddBehind(new Pane { Picture = picture });
        return part;
    }

    /// <summary>Makes the part react to taps without changing its look. Visible buttons are made by the game's own classes.</summary>
    public static T Tap<T>(this T part, Action tapped) where T : Component
    {
        part.AddTapArea().Tapped += tapped;
        return part;
    }

    public static TapArea AddTapArea(this Component part)
    {
        var area = part.Object.Add<TapArea>();
        part.Object.Add(new TapFit(area));
        return area;
    }

    /// <summary>Returns where a finger is, seen from the middle of the part: x to the right, y down.</summary>
    public static Vector2 PlaceOf(this Component part, Finger finger)
    {
        var canvas = part.Object.FindAbove<Canvas>() ?? throw new InvalidOperationException($"'{part.Object.Name}' lies on no canvas.");
        var position = part.Object.ToLocal(canvas.Camera.ToWorld(finger.At));
        return new(position.X, -position.Y);
    }

    public static T Named<T>(this T part, string name) where T : Component
    {
        part.Object.Name = name;
        return part;
    }

    /// <summary>Puts other parts into this one. If this part is no box, the others are laid over it.</summary>
    public static T Holding<T>(this T part, params ReadOnlySpan<Component?> children) where T : Component
    {
        var workbench = part.Run.Get<Workbench>();
        bool hasBox = part.Object.Find<Box>() != null;
        if (!hasBox) part.Object.Add(new LayersBox());
        foreach (var child in children)
        {
            if (child != null) workbench.PutIntoBox(child, part.Object);
        }
        return part;
    }

    /// <summary>Makes a label show a value, and keeps it up to date when the value changes.</summary>
    /// <param name="toText">How the value is written. Null for its usual text.</param>
    public static Label Shows<T>(this Label label, Func<T> value, Func<T, string>? toText = null)
    {
        label.Object.Add(new LabelUpdater<T>(label, value, toText ?? (v => $"{v}")));
        return label;
    }

    /// <summary>Moves a part to an offset from the place that the layout gives it. Zero brings it back there.</summary>
    /// <param name="offset">x counts in reading direction, y downwards.</param>
    /// <param name="s">The duration in seconds.</param>
    public static Tween Slide(this Component part, Vector2 offset, double s)
    {
        var layout = part.Layout();
        return layout.Object.Animate(() => layout.Offset, v => layout.Offset = v, offset, s);
    }
}
