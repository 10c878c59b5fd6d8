using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>
/// A short message that rises above a part of the dialog and fades. Only one is shown at a time. Further ones are ignored meanwhile.
/// </summary>
sealed class ClanAnimatedErrorText(double holdSeconds) : Component
{
    const double FadeSeconds = .5;
    const float StartHeight = 70, Rise = 30, Width = 760, MaxOffsetX = (Theme.ScreenWidth - Width) / 2;

    /// <summary>Holds the message that is shown now. There is one such object for the whole run.</summary>
    sealed class Shown
    {
        public ClanAnimatedErrorText? Text;
    }

    /// <param name="holdSeconds">How much longer than usual the message stays.</param>
    public static void Show(string message, Component over, double holdSeconds = 0)
    {
        var shown = Run.Current.Get<Shown>();
        bool isAnotherShown = shown.Text != null && !shown.Text.IsGone;
        if (isAnotherShown) return;
        shown.Text = Floating.ShowInFrontOf(over, () => Part("floating text", new ClanAnimatedErrorText(holdSeconds)).Wide(Width)
            .Holding(MakeLabel(message)));
    }

    static Component MakeLabel(string message) =>
        Layers(ExternalText(message, lines: 2).InSpeechFont().Sized(34).Coloured(Theme.CreamWhite)).Pad(32, 14).On(Theme.Ink, 36);

    protected override void Started()
    {
        var layout = this.Layout();
        var block = Object.Add(new Block { Alpha = 0 });
        float x = Math.Clamp(layout.Offset.X, -MaxOffsetX, MaxOffsetX);  // so that the whole message is on the screen

        // A smaller Y is higher on the screen.
        layout.Offset = new(x, layout.Offset.Y - StartHeight);
        this.Slide(layout.Offset - new Vector2(0, Rise), FadeSeconds);

        // The message fades in quickly. It fades out slowly at first, so that the player can read it a little longer.
        Object.Animate(0, 1, FadeSeconds, share => block.Alpha = 1 - (float)Math.Pow(1 - share, 4));
        Object.Animate(0, 1, FadeSeconds, share => block.Alpha = 1 - (float)Math.Pow(share, 6)).With(Ease.Linear)
            .After(FadeSeconds + holdSeconds);
        Object.Later(2 * FadeSeconds + holdSeconds, Object.Destroy);
    }
}
