using System.Numerics;
using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// A feature's icon on the map: <c>Part("pot", new MapIcon("map-pot", Open) { Timer = () => text, IsThere = () => bank.IsActive })</c>.
/// Its questions are asked again and again, so nobody has to tell it of a change. Its pictures lie in <c>pictures/map-icons/</c>.
/// </summary>
public class MapIcon(Func<string> picture, Action tapped) : View
{
    public const float Side = 150, CellHeight = 170, CornerSide = 90;

    const float StripAt = 124, NameBelow = 38, Hop = 18;

    static readonly SKColor grey = new(0xFFA8A4A6);

    Component? timerStrip, nameStrip, mark;
    Sprite? sprite;
    bool isLit;

    public MapIcon(string picture, Action tapped) : this(() => picture, tapped) { }

    /// <summary>Makes a puppet or the like, of 150 x 150, in place of the picture.</summary>
    public Func<Component>? Face { get; init; }

    /// <summary>A countdown, a word or an amount on the strip; empty: no strip just now.</summary>
    public Func<string>? Timer { get; init; }

    /// <summary>On a second strip below.</summary>
    public Func<string>? Title { get; init; }

    /// <summary>A number on the badge; 0: none.</summary>
    public Func<int>? Count { get; init; }

    /// <summary>A badge without a number.</summary>
    public Func<bool>? IsMarked { get; init; }

    /// <summary>It must wait, and is greyed.</summary>
    public Func<bool>? IsWaiting { get; init; }

    /// <summary>For one that comes and goes. Asked also while it is away.</summary>
    public Func<bool>? IsThere { get; init; }

    /// <summary>In the corner it is smaller and has no strips.</summary>
    internal bool IsInCorner { get; set; }

    /// <summary>What is seen of it, without strips and badge: for motion of its own.</summary>
    protected Component Picture { get; private set; } = null!;

    protected override Component Build()
    {
        float side = IsInCorner ? CornerSide : Side;
        Picture = Face?.Invoke() ?? (sprite = Icon(picture(), side));
        if (Face != null) Picture.Object.Scale = new(side / Side, side / Side, 1);
        timerStrip = StripOf(Timer, StripAt);
        nameStrip = StripOf(Title, StripAt + NameBelow);
        mark = IsMarked == null ? null : Layers(WhiteText("!", 32, default)).Pad(0, 0, 0, 3).Size(50, 50).On("badge-red").Named("mark");
        var icon = Layers(Picture.At(.5f, .5f), timerStrip, nameStrip, mark?.At(1, 0, 4, -6), Count == null ? null : Badge(Count).At(1, 0, 4, -6));
        Refresh();
        return icon.Size(side, side).Tap(Open).Down(0).Named(Object.Name);
    }

    Component? StripOf(Func<string>? words, float y) => words == null || IsInCorner ? null : Strip(Countdown(words)).At(.5f, 0, 0, y);

    void Open()
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        Bounce();
        tapped();
    }

    /// <summary>Its place on the map asks twice a second. Call it to show a change at once.</summary>
    public void Refresh()
    {
        if (IsThere != null) Object.Active = IsThere();
        if (Picture == null || !Object.Active) return;
        sprite?.Picture = Run.Get<Pictures>().Of(picture());
        if (IsWaiting != null) Picture.Object.FindBelow<Drawable>()?.Tint = IsWaiting() ? grey : SKColors.White;
        timerStrip?.Object.Active = Timer!().Length > 0;
        nameStrip?.Object.Active = Title!().Length > 0;
        this.Seat().Height = IsInCorner ? CornerSide : nameStrip is { Object.Active: true } ? CellHeight + NameBelow : CellHeight;
        Light();
    }

    void Light()
    {
        bool wasLit = isLit, isMarked = IsMarked?.Invoke() ?? false;
        mark?.Object.Active = isMarked;
        isLit = isMarked || Count?.Invoke() > 0;
        if (isLit && !wasLit) Bounce();
    }

    /// <summary>It hops once: something in it has become ready.</summary>
    public void Bounce()
    {
        var seat = Inside.Find<Seat>()!;
        Inside.StopMotion(this, complete: true);
        Inside.Value(0, Math.PI, .35, turn => seat.Offset = new Vector2(0, -Hop * (float)Math.Sin(turn))).With(Ease.Linear).Named(this);
    }
}
