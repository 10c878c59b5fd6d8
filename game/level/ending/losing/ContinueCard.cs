using Wemble.Board;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>One way to go on after a loss: the moves it gives, what comes with them, and its price.</summary>
static class ContinueCard
{
    const float Width = 300, WideWidth = 640, Inner = 18;

    /// <param name="sign">At the foot of the moves: where they come from.</param>
    public static Component Make(Look look, int moves, string? sign, Button button) => Lay(look, Moves(moves, sign), button, Width);

    /// <summary>With boosters beside the moves; it takes the whole row.</summary>
    public static Component MakeWide(Look look, ContinueOffer offer, Button button) =>
        Lay(look, Row(14, [Moves(offer.Moves, null), .. offer.Boosters.Select(kind => Gift(kind, offer.BoosterCount))]), button, WideWidth);

    static Component Lay(Look look, Component things, Button button, float width) => Column(12,
        things,
        Caption(LocalizationTerms.Core.Popup.LevelLose.ExteraMove),
        button.High(104).Wide(Math.Min(width - 2 * Inner, 400))).Inset(look).Pad(Inner, 14, Inner, 20).Wide(width);

    static Component Moves(int moves, string? sign) =>
        Layers(Icon("moves-plus", 168), Bright($"+{Digits(moves)}", 62, Look.Normal.Lip), sign == null ? null : Icon(sign, 84).At(0, 1, -24, 14));

    static Component Gift(ItemType kind, int count) =>
        Layers(Icon(Run.Current.Get<SpriteContainer>().GetSpriteByType(kind), 116),
            count == 1 ? null : Bright($"x{Digits(count)}", 44, Theme.Ink).At(.5f, 1, 0, 16));
}
