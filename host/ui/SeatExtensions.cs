using System.Numerics;
using SkiaSharp;

namespace Wemble.Host;

/// <summary>How a part sits; each returns the part.</summary>
public static class SeatExtensions
{
    public static Seat Seat(this Component part) =>
        part.Object.Find<Seat>() ?? throw new InvalidOperationException($"'{part.Object.Name}' is no part of a screen: it has no seat.");

    public static T Size<T>(this T part, float width, float height) where T : Component
    {
        var seat = part.Seat();
        (seat.Width, seat.Height) = (width, height);
        return part;
    }

    public static T Wide<T>(this T part, float width) where T : Component
    {
        part.Seat().Width = width;
        return part;
    }

    public static T High<T>(this T part, float height) where T : Component
    {
        part.Seat().Height = height;
        return part;
    }

    public static T AtLeast<T>(this T part, float width, float height = 0) where T : Component
    {
        part.Seat().MinSize = new(width, height);
        return part;
    }

    /// <summary>Takes its share of what is left over along its row or column.</summary>
    public static T Grow<T>(this T part, float share = 1) where T : Component
    {
        part.Seat().Grow = share;
        return part;
    }

    /// <summary>As wide as its column, as high as its row, as large as its layers.</summary>
    public static T Fill<T>(this T part) where T : Component
    {
        part.Seat().Fills = true;
        return part;
    }

    /// <summary>Covers its layers to the last corner in its own proportions.</summary>
    public static T Cover<T>(this T part) where T : Component
    {
        part.Seat().Covers = true;
        return part;
    }

    public static T Pad<T>(this T part, float x, float y) where T : Component => part.Pad(x, y, x, y);

    public static T Pad<T>(this T part, float start, float top, float end, float bottom) where T : Component
    {
        part.Seat().Pad = new(start, top, end, bottom);
        return part;
    }

    /// <summary>To a side of its column or layers. The lines of a text begin there too.</summary>
    public static T To<T>(this T part, Side side) where T : Component
    {
        part.Seat().Side = side;
        if (part is Label label) label.Side = side;
        return part;
    }

    /// <summary>How far down in its row or layers: 0 is the top, 1 the bottom.</summary>
    public static T Down<T>(this T part, float share = 1) where T : Component
    {
        part.Seat().VerticalShare = share;
        return part;
    }

    /// <summary>
    /// Pinned to the box around it: <c>At(1, 0, -24, 24)</c> keeps its own upper far corner 24 away from both edges. x counts
    /// from where reading begins, y from the top.
    /// </summary>
    public static T At<T>(this T part, float x, float y, float dx = 0, float dy = 0) where T : Component
    {
        part.Seat().Pin = new(x, y, dx, dy);
        return part;
    }

    /// <summary>Lies on a plain area.</summary>
    public static T On<T>(this T part, SKColor colour, float round = 0) where T : Component
    {
        part.Object.AddBehind(new Plate { Colour = colour, Round = round });
        return part;
    }

    /// <summary>Lies on a panel, button or ribbon.</summary>
    /// <param name="picture">Its name.</param>
    public static T On<T>(this T part, string picture) where T : Component => part.On(part.Run.Get<Pictures>().Of(picture));

    public static T On<T>(this T part, Picture picture) where T : Component
    {
        part.Object.AddBehind(new Pane { Picture = picture });
        return part;
    }

    /// <summary>Can be tapped, without any sign of it. What looks like a button is one of the game's own parts.</summary>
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

    /// <summary>Where a finger is, from the middle of the part: x to the right, y down.</summary>
    public static Vector2 PlaceOf(this Component part, Finger finger)
    {
        var canvas = part.Object.FindAbove<Canvas>() ?? throw new InvalidOperationException($"'{part.Object.Name}' lies on no canvas.");
        var at = part.Object.ToLocal(canvas.Camera.ToWorld(finger.At));
        return new(at.X, -at.Y);
    }

    public static T Named<T>(this T part, string name) where T : Component
    {
        part.Object.Name = name;
        return part;
    }

    /// <summary>Puts parts into a box, or over a part that is none.</summary>
    public static T Holding<T>(this T part, params ReadOnlySpan<Component?> parts) where T : Component
    {
        var bench = part.Run.Get<Workbench>();
        if (part is not Box && part.Object.Find<Box>() == null) part.Object.Add(new LayersBox());
        foreach (var one in parts)
            if (one != null) bench.Place(one, part.Object);
        return part;
    }

    /// <summary>Says a value, anew only when it changes.</summary>
    public static Label Shows<T>(this Label label, Func<T> value, Func<T, string>? words = null)
    {
        label.Object.Add(new LabelUpdater<T>(label, value, words ?? (v => $"{v}")));
        return label;
    }

    /// <summary>Moves a part away from the place that the layout gives it, towards the end of the line and down.</summary>
    public static Tween Slide(this Component part, Vector2 offset, double s)
    {
        var seat = part.Seat();
        return seat.Object.Value(() => seat.Offset, v => seat.Offset = v, offset, s);
    }
}
