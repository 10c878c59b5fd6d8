using System.Numerics;
using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// A feature's icon on the map: <c>Part("pot", new MapIcon("map-pot", Open) { UpperText = () => text, IsThere = () => bank.IsActive })</c>.
/// The icon calls its callbacks twice a second, so a feature doesn't have to report changes. The pictures are in
/// <c>pictures/map-icons/</c>.
/// </summary>
public class MapIcon(Func<string> pictureName, Action tapped) : View
{
    public const float Side = 150, CellHeight = 170, CornerSide = 90;

    const float StripTop = 124, LowerStripHeight = 38, BounceHeight = 18;

    static readonly SKColor grey = new(0xFFA8A4A6);

    Component? upperStrip, lowerStrip, mark;
    bool hasBadge;

    public MapIcon(string picture, Action tapped) : this(() => picture, tapped) { }

    /// <summary>Makes an animated figure or another component of 150 x 150 units, which is shown instead of the picture.</summary>
    public Func<Component>? Face { get; init; }

    /// <summary>The text on the strip: usually a countdown, but also a word or an amount. Without text the strip is hidden.</summary>
    public Func<string>? UpperText { get; init; }

    /// <summary>The text on a second strip, below the first one.</summary>
    public Func<string>? LowerText { get; init; }

    /// <summary>The number on the badge. With 0 the badge is hidden.</summary>
    public Func<int>? Count { get; init; }

    /// <summary>Whether the icon has a badge with an exclamation mark.</summary>
    public Func<bool>? IsMarked { get; init; }

    /// <summary>Whether the picture is greyed, because the feature isn't ready yet.</summary>
    public Func<bool>? IsGreyed { get; init; }

    /// <summary>Whether the icon is visible now. Only for icons that appear and disappear while the map is open.</summary>
    public Func<bool>? IsThere { get; init; }

    /// <summary>Whether the icon stands in the upper corner, where icons are smaller and have no strips.</summary>
    internal bool IsInCorner { get; set; }

    /// <summary>The picture without strips and badge. Subclasses animate it.</summary>
    protected Component PictureComponent { get; private set; } = null!;

    protected override Component Build()
    {
        float side = IsInCorner ? CornerSide : Side;
        PictureComponent = Face?.Invoke() ?? Icon(pictureName(), side);
        if (Face != null) PictureComponent.Object.Scale = new(side / Side, side / Side, 1);
        upperStrip = StripOf(UpperText, StripTop);
        lowerStrip = StripOf(LowerText, StripTop + LowerStripHeight);
        mark = IsMarked == null ? null : Layers(WhiteText("!", 32, default)).Pad(0, 0, 0, 3).Size(50, 50).On("badge-red").Named("mark");
        var icon = Layers(
            PictureComponent.At(.5f, .5f), upperStrip, lowerStrip, mark?.At(1, 0, 4, -6),
            Count == null ? null : Badge(Count).At(1, 0, 4, -6));
        Refresh();
        return icon.Size(side, side).Tap(OnTapped).AtTop().Named(Object.Name);
    }

    Component? StripOf(Func<string>? text, float y) => text == null || IsInCorner ? null : Strip(Countdown(text)).At(.5f, 0, 0, y);

    void OnTapped()
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        Bounce();
        tapped();
    }

    /// <summary>
    /// Updates the icon from its callbacks. The map calls this twice a second; a feature calls it to show a change at once.
    /// </summary>
    public void Refresh()
    {
        if (IsThere != null) Object.Active = IsThere();
        if (PictureComponent == null || !Object.Active) return;  // not built yet, or hidden
        bool showsPicture = Face == null;  // some features show a component of their own instead
        if (showsPicture) ((Sprite)PictureComponent).Picture = Run.Get<Pictures>().Of(pictureName());
        if (IsGreyed != null) PictureComponent.Object.FindBelow<Drawable>()?.Tint = IsGreyed() ? grey : SKColors.White;
        upperStrip?.Object.Active = UpperText!().Length > 0;
        lowerStrip?.Object.Active = LowerText!().Length > 0;

        bool hasLowerStrip = lowerStrip is { Object.Active: true };
        float heightOnEdge = hasLowerStrip ? CellHeight + LowerStripHeight : CellHeight;
        this.Layout().Height = IsInCorner ? CornerSide : heightOnEdge;
        UpdateBadge();
    }

    /// <summary>Shows or hides the exclamation mark. The badge with the number updates itself.</summary>
    void UpdateBadge()
    {
        bool hadBadge = hasBadge;
        bool isMarked = IsMarked?.Invoke() ?? false;
        mark?.Object.Active = isMarked;
        hasBadge = isMarked || Count?.Invoke() > 0;
        if (hasBadge && !hadBadge) Bounce();  // shows that something new is ready
    }

    /// <summary>Lets the icon jump up once.</summary>
    public void Bounce()
    {
        var layout = Inside.Find<PartLayout>()!;
        Inside.StopMotion(this, complete: true);
        Inside.Animate(0, Math.PI, .35, angle => layout.Offset = new Vector2(0, -BounceHeight * (float)Math.Sin(angle)))
            .With(Ease.Linear).Named(this);
    }
}
