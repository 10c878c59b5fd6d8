using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>The card at the end of a chain: the prize for the garden, a socket for each card before it, and the time that is left.</summary>
/// <param name="taken">How many sockets bear a tick; it follows this by itself.</param>
/// <param name="preview">Shows the prize in the garden.</param>
sealed class OfferPrizeCard(string back, Func<Component> prize, int sockets, Func<int> taken, Func<string> time, Action preview) : View
{
    public const float Width = 460;
    public const double TickSeconds = 1;

    LayersBox[] places = [];
    Component face = null!, timer = null!;
    int ticks;

    /// <summary>Empty sockets show a lock.</summary>
    public bool HasLocks { get; init; }

    /// <summary>An arrow bobs over the sign that opens the preview.</summary>
    public bool PointsAtPreview { get; init; }

    /// <summary>A tap on the prize; null: a living one answers it.</summary>
    public Action? PrizeTapped { get; init; }

    protected override Component Build()
    {
        ticks = taken();
        float size = Math.Min(84, 350f / Math.Max(1, sockets));
        places = [.. Enumerable.Range(0, sockets).Select(i => Layers(Icon("offer-socket", size), i < ticks ? Tick() : HasLocks ? Icon("lock", 44) : null))];
        return Layers(
            Icon(back),
            Layers(face = prize()).Tap(PrizeTapped ?? Cheer).Named("prize").At(.5f, 1, 0, -176),
            Row(6, places).At(.5f, 1, 0, -56),
            Layers(Icon("info", 68)).Tap(preview).Named("preview").At(1, 0, -10, 100),
            PointsAtPreview ? Arrow().At(1, 0, -10, 10) : null,
            timer = ClockStrip(Countdown(time)).At(.5f, 1, 0, 42));
    }

    static Component Tick() => Icon("icon-check", 66).Named("tick");

    static Component Arrow()
    {
        var arrow = Icon("hint-arrow", 84);
        arrow.Slide(new(0, -50), 1).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return Layers(arrow).Named("arrow");
    }

    public void RemoveTimer() => timer.Object.ScaleTo(0, .3).With(Ease.InBack);

    protected override void Frame()
    {
        for (; ticks < places.Length && ticks < taken(); ticks++)
        {
            Component tick = null!;
            places[ticks].Add(() => [tick = Tick()]);
            var fade = tick.Object.Add(new Block { Alpha = 0 });
            tick.Object.Value(0, 1, TickSeconds, alpha => fade.Alpha = (float)alpha);
            tick.Object.Scale = new(2.4f, 2.4f, 1);
            tick.Object.ScaleTo(1, TickSeconds / 2).With(Ease.OutBack);
            places[ticks].Object.Throw("glitter");
            PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
            Cheer();
        }
    }

    void Cheer()
    {
        if (face is Figure figure)
        {
            figure.Puppet.Play("tap");
            figure.Puppet.Queue("idle");
        }
        else face.Object.Punch(new(.1f, .1f, 0), .6, swings: 3);
    }
}
