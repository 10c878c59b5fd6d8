using System.Collections.Immutable;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// The upper part of the task list: the day's name, the player's stars and coins, and the day's progress bar with its gifts.
/// </summary>
sealed class DayHeader(DayModel day, DayProgress progress) : View
{
    public const float Height = 190;
    const float BarWidth = 1062, GiftSize = 92, LastGiftSize = 108;
    const double AdvanceSeconds = .7;

    static readonly ImmutableArray<string> dayGiftIcons = ["gift-green-1", "gift-blue-1", "gift-red-2"];

    /// <summary>The share that the bar shows, from 0 to 1. While the bar moves, it is behind the stored share.</summary>
    float shownShare = progress.Share;

    public Counter Stars { get; private set; } = null!;

    static string PictureOf(RewardProgressData gift) =>
        gift.Icon ?? dayGiftIcons.ElementAtOrDefault(gift.IconSpriteIndex) ?? dayGiftIcons[0];

    /// <summary>Returns the colour of the box in which the player unpacks the gift. It is the same as on the bar.</summary>
    public static string BoxColourOf(RewardProgressData gift)
    {
        var picture = Run.Current.Get<Pictures>().Of(PictureOf(gift));
        return GiftBoxSpriteContainer.FindBySprite(picture).Key;
    }

    protected override Component Build()
    {
        var gifts = progress.Gifts.Where(gift => !progress.IsGiven(gift)).Select(MakeGift);
        return Layers(
            Medallion().At(0, .5f, 4, -8),
            Row(40,
                TaskParts.Title(TranslationUtil.Get($"Tasks/Day/{day.DayNumber}"), 54).Grow(),
                Stars = StarViewController.Make(),
                CoinViewController.Make()).Size(BarWidth, 76).At(1, 0, -12, -6),
            GiftBar.Make(BarWidth, () => shownShare, gifts, PercentWords, glides: false).At(1, 1, -12, -22)).Fill();
    }

    static BarGift MakeGift(RewardProgressData gift) => new(gift.Percent / 100f, gift.RewardItems, IsGiven: () => false)
    {
        Picture = PictureOf(gift), Size = (gift.Percent == 100 ? LastGiftSize : GiftSize) * gift.Scale,
    };

    Component Medallion() => Layers(
        Icon("day-medallion", Height),
        Column(-22,
            WhiteText(LocalizationTerms.Meta.Popup.TaskManager.Day, 34, Look.Normal.Outline),
            WhiteText(Digits(day.DayNumber), 70, Look.Normal.Outline)));

    string PercentWords() => string.Format(LocalizationTerms.Fixed.Day.Progress, DayProgress.ToPercent(shownShare));

    /// <summary>Moves the bar to the stored progress.</summary>
    public Tween Advance()
    {
        PlindoAudio.Play(AudioLibrary.STAR);
        return Object.Animate(shownShare, progress.Share, AdvanceSeconds, share => shownShare = (float)share).With(Ease.InOutQuad);
    }
}
