using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>A few words that rise above a part and fade. While one is seen, others are dropped.</summary>
sealed class ClanAnimatedErrorText(double holdSeconds) : Component
{
    const double FadeSeconds = .5;
    const float Rise = 30, Above = 70, Width = 760, Reach = (Theme.ScreenWidth - Width) / 2;

    sealed class Live
    {
        public ClanAnimatedErrorText? Text;
    }

    /// <param name="holdSeconds">For news that nobody expects.</param>
    public static void Show(string words, Component over, double holdSeconds = 0)
    {
        var live = Run.Current.Get<Live>();
        if (live.Text is not { IsGone: false }) live.Text = Floating.Over(over, () => Part("floating text", new ClanAnimatedErrorText(holdSeconds)).Wide(Width).Holding(Words(words)));
    }

    static Component Words(string words) => Layers(ExternalText(words, lines: 2).Spoken().Sized(34).Coloured(Theme.CreamWhite)).Pad(32, 14).On(Theme.Ink, 36);

    /// <summary>Its fades are steep at their ends, so that most of its second is for reading.</summary>
    protected override void Started()
    {
        var (seat, block) = (this.Seat(), Object.Add(new Block { Alpha = 0 }));
        seat.Offset = new(Math.Clamp(seat.Offset.X, -Reach, Reach), seat.Offset.Y - Above);
        this.Slide(seat.Offset - new Vector2(0, Rise), FadeSeconds);
        Object.Value(1, 0, FadeSeconds, left => block.Alpha = 1 - (float)Math.Pow(left, 4));
        Object.Value(0, 1, FadeSeconds, gone => block.Alpha = 1 - (float)Math.Pow(gone, 6)).With(Ease.Linear).After(FadeSeconds + holdSeconds);
        Object.Later(2 * FadeSeconds + holdSeconds, Object.Destroy);
    }
}
