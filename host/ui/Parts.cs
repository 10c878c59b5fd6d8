using SkiaSharp;

namespace Wemble.Host;

/// <summary>
/// Makes the parts of a screen. The calls are nested inside the Build method of a <see cref="View"/>:
/// <c>Column(30, Text("Hello"), Row(12, ..))</c>. Boxes accept nulls among their parts, and leave no gap for them.
/// </summary>
public static class Parts
{
    static Workbench Bench => Run.Current.Get<Workbench>();

    public static RowBox Row(float gap, params ReadOnlySpan<Component?> parts) =>
        Bench.AddPart("row", new RowBox { Gap = gap }).Holding(parts);
    public static ColumnBox Column(float gap, params ReadOnlySpan<Component?> parts) =>
        Bench.AddPart("column", new ColumnBox { Gap = gap }).Holding(parts);
    public static LayersBox Layers(params ReadOnlySpan<Component?> parts) => Bench.AddPart("layers", new LayersBox()).Holding(parts);

    public static GridBox Grid(int columns, float gap, params ReadOnlySpan<Component?> parts) =>
        Bench.AddPart("grid", new GridBox { Columns = columns, Gap = gap }).Holding(parts);

    /// <summary>Makes a box that scrolls a part which is higher than the box.</summary>
    public static ScrollBox Scroll(Component part) => Bench.AddPart("scroll", new ScrollBox()).Holding(part);

    /// <summary>Makes a box that scrolls a part which is wider than the box. At first it shows the side where reading begins.</summary>
    public static ScrollBox ScrollSideways(Component part) => Bench.AddPart("scroll", new ScrollBox { IsSideways = true }).Holding(part);

    /// <summary>
    /// Makes a scrolling list for many items. <paramref name="make"/> makes a row, and is called only for as many rows as are visible:
    /// <c>Rows(players, 90, () => { var name = Text(""); return new(name, p => name.Text = p.Name); })</c>
    /// </summary>
    public static RowList<T> Rows<T>(IEnumerable<T> items, float rowHeight, Func<ListRow<T>> make) => Rows(items, _ => rowHeight, make);

    public static RowList<T> Rows<T>(IEnumerable<T> items, Func<T, float> rowHeight, Func<ListRow<T>> make) =>
        Bench.AddPart("rows", new RowList<T>(items, rowHeight, make));

    /// <summary>Makes a list for many items that scrolls in reading direction.</summary>
    public static RowList<T> RowsSideways<T>(IEnumerable<T> items, float width, Func<ListRow<T>> make) =>
        RowsSideways(items, _ => width, make);

    public static RowList<T> RowsSideways<T>(IEnumerable<T> items, Func<T, float> width, Func<ListRow<T>> make) =>
        Bench.AddPart("rows", new RowList<T>(items, width, make) { IsSideways = true });

    /// <summary>Makes a part of any other class.</summary>
    public static T Part<T>(string name, T part) where T : Component => Bench.AddPart(name, part);

    /// <summary>Makes a part for each item: <c>Row(12, Each(prizes, p => Icon(p.Picture, 90)))</c>.</summary>
    public static Component?[] Each<T>(IEnumerable<T> items, Func<T, Component?> make) => [.. items.Select(make)];

    /// <summary>Makes an empty part that only takes up space.</summary>
    public static Component Space(float width = 0, float height = 0) => Bench.AddPart("space", new LayersBox()).Size(width, height);

    public static Label Text(string words)
    {
        var label = Bench.AddPart(words, new Label { Text = words });
        label.Object.Add(new TextFit(label));
        Run.Current.Get<TextTheme>().Apply(label);
        return label;
    }

    /// <param name="size">The length of the picture's longer side. Null for the picture's own size.</param>
    public static Sprite Icon(Picture picture, float? size = null)
    {
        var icon = Bench.AddPart(picture.Name, new Sprite(picture));
        icon.Object.Add(new PictureFit(icon, size));
        return icon;
    }

    public static Sprite Icon(string picture, float? size = null) => Icon(Run.Current.Get<Pictures>().Of(picture), size);

    /// <summary>Makes an animated puppet of this height: <c>Figure("toranj", 700, "idle")</c>.</summary>
    public static Figure Figure(string puppet, float height, string? animation = null)
    {
        var figure = Bench.AddPart(puppet, new Figure(new(puppet), height));
        new SceneObject("puppet", figure.Object).Add(figure.Puppet);
        if (animation != null) figure.Puppet.Play(animation);
        return figure;
    }

    /// <summary>Makes an area of one colour. It is as large as its content, or as the size that is set.</summary>
    public static Plate Plate(SKColor colour, float cornerRadius = 0) =>
        Bench.AddPart("plate", new Plate { Colour = colour, CornerRadius = cornerRadius });
}
