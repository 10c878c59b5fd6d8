using System.Globalization;
using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>One way to go on after a loss: the moves it gives, what comes with them, and its price.</summary>
static class ContinueCard
{
    public const float Gap = 22;
    const float Inner = 18, Height = 384, WidestButton = 440, RoomForWords = 600, Below = 500, Swell = 1.07f, UsualGift = 132, SmallGift = 104;
    const double FirstGiftAfter = .3, GiftsApart = .14, ArriveSeconds = 1.5;

    /// <summary>The one for coins: it shines, and the boosters of later turns come one by one.</summary>
    /// <param name="heap">Of a pack that is bought for money, with the coins that are left of it.</param>
    public static Component Paid(Look look, float width, ContinueOffer offer, Button button, string heap = "", int excess = 0) => Lay(look, width,
        Row(12,
        [
            Moves(offer.Moves, Rays(300).At(.5f, .5f), Icon("moves-plus", 176).Breathes()),
            offer.Boosters.IsEmpty && (excess == 0 || width < RoomForWords) ? null : Text("+").Sized(Theme.Title).Coloured(Theme.SoftInk).OneLine().Pad(10, 0, 10, 44),
            .. offer.Boosters.Select(kind => Gift(kind, offer.BoosterCount, excess > 0 && offer.Boosters.Length > 2 ? SmallGift : UsualGift)).PopInTurn(FirstGiftAfter, GiftsApart),
            excess == 0 ? null : Excess(heap, excess, hasRoom: width >= RoomForWords && offer.Boosters.IsEmpty),
        ]),
        button);

    /// <param name="sign">At the foot of the moves: where they come from.</param>
    public static Component Free(Look look, float width, int moves, string sign, Button button) =>
        Lay(look, width, Layers(Moves(moves, Icon("moves-plus", 176)), Icon(sign, 84).At(0, 1, -20, -40)), button);

    /// <summary>The film's card comes up from below the screen, and then keeps drawing the eye.</summary>
    public static Component Arriving(this Component card)
    {
        card.Seat().Offset = new(0, Below);
        card.Slide(default, ArriveSeconds).With(Ease.OutBounce);
        card.Object.ScaleTo(Swell, ArriveSeconds).With(Ease.InOutExpo).After(ArriveSeconds).Loop(-1, yoyo: true);
        return card;
    }

    static Component Lay(Look look, float width, Component things, Button button) =>
        Column(10, things, button.High(112).Wide(Math.Min(width - 2 * Inner, WidestButton))).Inset(look).Pad(Inner, 10, Inner, 16).Size(width, Height);

    static Component Moves(int moves, params ReadOnlySpan<Component?> medallion) => Column(0,
        Layers([.. medallion, WhiteText($"+{Digits(moves)}", 66, Look.Normal.Outline)]),
        Caption(LocalizationTerms.Core.Popup.LevelLose.ExteraMove).OneLine());

    static Component Excess(string heap, int coins, bool hasRoom) => hasRoom
        ? Column(0, Layers(Icon(heap, 220).At(.5f, 1, 0, -14), More(coins, 44)).Size(220, 176),
            Caption(string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Shop.Lose.AndCoins, Digits(coins))).OneLine())
        : Layers(Icon("coin", 76), More(coins, 32).At(.5f, 1, 0, 28)).Size(90, 76);

    static Label More(int coins, float size) => WhiteText($"+{Digits(coins)}", size, Theme.Ink).At(.5f, 1, 0, 0);

    static Component Gift(ItemType kind, int count, float size) => Layers(
        Icon(Run.Current.Get<SpriteContainer>().GetSpriteByType(kind), size),
        count == 1 ? null : WhiteText(Times(count), 48, Theme.Ink).At(.5f, 1, 0, 30)).Pad(0, 0, 0, 44);
}
