using SkiaSharp;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

public static partial class Kit
{
    /// <summary>Free space on both sides of a title, so that a long title doesn't run into the close button.</summary>
    const float TitleSideSpace = 84;

    /// <summary>
    /// A dialog's panel: the title, a close button at the corner, and the parts below each other. It is 776 wide unless
    /// <c>Wide</c> changes that. Long texts are broken into lines.
    /// </summary>
    /// <param name="close">Called by the close button. Null: the panel has none.</param>
    public static LayersBox Panel(Look look, string title, Action? close, params ReadOnlySpan<Component?> parts) => Layers(
        Column(Theme.Gap, parts).Pad(54, 104, 54, 48).On("panel" + look.Ending).Fill().Named("panel"),
        Layers(Plaque(look, title)).Pad(TitleSideSpace, 0).At(.5f, 0, 0, -66),
        close == null ? null : CloseButton(close, look).At(1, 0, 18, -30)).Wide(776);

    /// <summary>A title on a coloured plate.</summary>
    public static Component Plaque(Look look, string title, float height = 132) =>
        Layers(WhiteText(title, height * .56f, look.Outline)).Pad(height * .5f, 0, height * .5f, height * .07f)
            .High(height).AtLeast(height * 4.2f).On("panel-header" + look.Ending).Named("plaque");

    /// <summary>A panel with tabs on its upper edge.</summary>
    /// <param name="page">The parts of the open tab.</param>
    public static LayersBox TabbedPanel(TabRow tabs, Action? close, params ReadOnlySpan<Component?> page) => Layers(
        Column(Theme.Gap, page).Pad(54, 58, 54, 48).On("panel").Fill().Named("panel"),
        tabs.At(0, 0, 50, -104),
        close == null ? null : CloseButton(close).At(1, 0, 32, -58)).Wide(1076);

    /// <summary>The tabs on the upper edge of a panel. In Persian they run from right to left.</summary>
    /// <param name="open">The index of the open tab.</param>
    /// <param name="tapped">Called with the index of the tab that the player taps.</param>
    public static TabRow Tabs(int open, Action<int> tapped, params ReadOnlySpan<string> names)
    {
        var tabs = new Component[names.Length];
        for (int i = 0; i < tabs.Length; i++)
        {
            int index = i;
            var text = Text(names[i]).Sized(38).OneLine();
            var tab = Layers(text).Pad(20, 0).Wide(TabRow.TabWidth).On(picture: "tab");
            // TabRow makes the open tab higher than the others. AtBottom puts all tabs at the bottom of the row, on the edge of the panel.
            tabs[i] = tab.Tap(() => tapped(index)).AtBottom().Named(names[i]);
        }

        // Row places the tabs side by side. TabRow highlights the open tab.
        return Part("tabs", new TabRow(tabs, open)).Holding(Row(TabRow.Gap, tabs));
    }

    /// <summary>A title on a ribbon that is wider than the panel below it, as in the victory dialog.</summary>
    public static Component Ribbon(string words, float width, string picture = "ribbon", float height = 150) =>
        Layers(WhiteText(words, height * .56f, RibbonOutline(picture))).Pad(height * .7f, 0, height * .7f, height * .13f)
            .Size(width, height).On(picture).Named("ribbon");

    static SKColor RibbonOutline(string ribbonPicture) => ribbonPicture switch
    {
        "ribbon-turquoise" => Look.Normal.Outline,
        "ribbon-purple" => Look.Super.Outline,
        _ => Look.Hard.Outline,
    };

    /// <summary>Puts the part on a sunken plate inside a panel.</summary>
    public static T Inset<T>(this T part, Look? look = null) where T : Component =>
        part.On("panel-inset" + look?.Ending).Pad(32, Theme.Inner);

    /// <summary>One step of an explanation: pictures with a text below them.</summary>
    public static Component StepCard(Component pictures, Component words, float width) =>
        Column(8, pictures, words).Inset().Pad(0, Theme.Inner).Wide(width);

    /// <summary>An arrow that stands between two pictures and points to the second one.</summary>
    public static Sprite NextArrow(float size) => Icon("hint-arrow-right", size).MirroredForRtl();

    /// <summary>
    /// Mirrors an arrow or a person in right-to-left languages, so that it looks in the direction of reading. The pictures are drawn for
    /// left to right.
    /// </summary>
    public static T MirroredForRtl<T>(this T part) where T : Component
    {
        if (TranslationUtil.IsRTL()) part.Object.Scale = new(-1, 1, 1);
        return part;
    }

    /// <summary>The game's logo in the player's language.</summary>
    public static Sprite Logo(float? size = null) => Icon(TranslationUtil.IsPersian() ? "logo-fa" : "logo-en", size);

    /// <summary>A speech bubble with a text.</summary>
    /// <param name="width">0: as wide as the text needs.</param>
    public static Component Bubble(string words, Tail tail = Tail.None, float width = 0)
    {
        var bubble = Bubble(Speech(words), tail);
        if (width > 0) bubble.Wide(width);
        return bubble;
    }

    /// <summary>A speech bubble with other content.</summary>
    public static Component Bubble(Component content, Tail tail = Tail.None)
    {
        var bubble = Layers(content).Pad(44, 30, 44, 42).On("speech-bubble").Named("bubble");
        return tail == Tail.None ? bubble : bubble.Holding(TailPart(tail));
    }

    // Each tail overlaps the edge of the bubble by 16 pixels.
    static Component TailPart(Tail tail) => tail switch
    {
        Tail.Up => Icon("speech-tail-up").At(.5f, 0, 0, -44),
        Tail.DownStart => Icon(ByReadingDirection("speech-tail-left", "speech-tail-right")).At(.15f, 1, 0, 50),
        Tail.DownEnd => Icon(ByReadingDirection("speech-tail-right", "speech-tail-left")).At(.85f, 1, 0, 50),
        Tail.Start => Icon(ByReadingDirection("speech-tail-side-left", "speech-tail-side-right")).At(0, .5f, -56),
        _ => Icon(ByReadingDirection("speech-tail-side-right", "speech-tail-side-left")).At(1, .5f, 56),
    };

    /// <summary>Chooses one of two pictures that are mirror images of each other.</summary>
    static string ByReadingDirection(string pictureForLeftToRight, string pictureForRightToLeft) =>
        TranslationUtil.IsRTL() ? pictureForRightToLeft : pictureForLeftToRight;
}
