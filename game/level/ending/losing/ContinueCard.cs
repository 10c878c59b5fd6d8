using System.Globalization;
using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// The cards of the lose dialog. Each shows one way to continue: how many moves the player gets, what comes with them, and a button that
/// pays.
/// </summary>
static class ContinueCard
{
    /// <summary>The space between two cards.</summary>
    public const float Gap = 22;
    public const float Height = 384;
    const float SidePadding = 18, MaxButtonWidth = 440;

    /// <summary>From this width on, a card has space for a text about the coins that are left over.</summary>
    const float MinWidthForCoinText = 600;

    /// <summary>Below this width, the coins that are left over stand close to the moves. One of three cards is that narrow.</summary>
    const float MinWidthForGap = 340;
    const float StartBelow = 500, EndBelow = 600, SwellScale = 1.1f, UsualBoosterSize = 132, SmallBoosterSize = 104;
    const double SecondsBeforeFirstBooster = .3, SecondsBetweenBoosters = .14, SlideSeconds = 1.5;

    /// <summary>The card for which the player pays. It shines, and the boosters that come with the moves appear one by one.</summary>
    /// <param name="packPicture">If the button buys a pack of coins: the picture of the pack.</param>
    /// <param name="coinsLeft">If the button buys a pack of coins: how many of them are left after the price.</param>
    public static Component Paid(
        Look look, float width, ContinueOffer offer, Button button, string packPicture = "", int coinsLeft = 0)
    {
        bool hasCoinsLeft = coinsLeft != 0;
        bool isWide = width >= MinWidthForCoinText;
        // The plus sign stands between the moves and what the player gets with them.
        bool hasPlusSign = !offer.Boosters.IsEmpty || (hasCoinsLeft && isWide);
        float boosterSize = hasCoinsLeft && offer.Boosters.Length > 2 ? SmallBoosterSize : UsualBoosterSize;
        float gap = width >= MinWidthForGap ? 12 : -20;
        return Card(look, width,
            Row(gap,
            [
                Moves(offer, offer.Moves, Rays(300).At(.5f, .5f), Icon("moves-plus", 176).Breathes()),
                hasPlusSign ? Text("+").Sized(Theme.Title).Coloured(Theme.SoftInk).OneLine().Pad(10, 0, 10, 44) : null,
                .. offer.Boosters.Select(kind => Booster(kind, offer.BoosterCount, boosterSize))
                    .PopInTurn(SecondsBeforeFirstBooster, SecondsBetweenBoosters),
                hasCoinsLeft ? CoinsLeft(packPicture, coinsLeft, hasText: isWide && offer.Boosters.IsEmpty) : null,
            ]),
            button);
    }

    /// <summary>The card for a rewarded video, or for a card for more moves that the player owns.</summary>
    /// <param name="sign">A small picture that shows where the moves come from.</param>
    public static Component Free(Look look, float width, ContinueOffer offer, int moves, string sign, Button button) =>
        Card(look, width, Layers(Moves(offer, moves, Icon("moves-plus", 176)), Icon(sign, 84).At(0, 1, -20, -40)), button);

    /// <summary>Lets a card come up from below the screen, and then swell again and again, so that the player notices it.</summary>
    public static Component Arriving(this Component card)
    {
        card.Layout().Offset = new(0, StartBelow);
        card.Slide(default, SlideSeconds).With(Ease.OutBounce);
        card.Object.ScaleTo(SwellScale, SlideSeconds).With(Ease.InOutExpo).After(SlideSeconds).Loop(-1, yoyo: true);
        return card;
    }

    /// <summary>Lets a card that has come with <see cref="Arriving"/> fall below the screen again.</summary>
    public static Tween Leave(this Component card)
    {
        card.Object.StopMotion();
        return card.Slide(new(0, EndBelow), SlideSeconds).With(Ease.OutBounce);
    }

    static Component Card(Look look, float width, Component content, Button button)
    {
        float buttonWidth = Math.Min(width - 2 * SidePadding, MaxButtonWidth);
        return Column(10, content, button.High(112).Wide(buttonWidth))
            .Inset(look).Pad(SidePadding, 10, SidePadding, 16).Size(width, Height);
    }

    /// <summary>The number of moves, written in the same way on all cards of an offer.</summary>
    static Component Moves(ContinueOffer offer, int moves, params ReadOnlySpan<Component?> picture) => Column(0,
        Layers([.. picture, WhiteText((offer.IsAfterManyLosses ? "+ " : "+") + Digits(moves), 66, Look.Normal.Outline)]),
        Caption(LocalizationTerms.Core.Popup.LevelLose.ExteraMove).OneLine());

    /// <summary>The coins that are left over when the player buys a pack of coins to continue.</summary>
    static Component CoinsLeft(string packPicture, int coins, bool hasText)
    {
        if (!hasText) return Layers(Icon("coin", 76), PlusNumber(coins, 32).At(.5f, 1, 0, 28)).Size(90, 76);
        string words = string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Shop.Lose.AndCoins, Digits(coins));
        return Column(0,
            Layers(Icon(packPicture, 220).At(.5f, 1, 0, -14), PlusNumber(coins, 44)).Size(220, 176),
            Caption(words).OneLine());
    }

    static Label PlusNumber(int coins, float size) => WhiteText($"+{Digits(coins)}", size, Theme.Ink).At(.5f, 1, 0, 0);

    static Component Booster(ItemType kind, int count, float size) => Layers(
        Icon(Run.Current.Get<SpriteContainer>().GetSpriteByType(kind), size),
        count == 1 ? null : WhiteText(Times(count), 48, Theme.Ink).At(.5f, 1, 0, 30)).Pad(0, 0, 0, 44);
}
