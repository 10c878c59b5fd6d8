using System.Collections.Immutable;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Above the tasks: which day it is, what the player has, and the bar with the day's gifts.</summary>
sealed class DayHeader(DayModel day, DayProgress progress) : View
{
    public const float Height = 190;
    const float BarWidth = 1062, GiftSize = 92, LastGiftSize = 108;
    const double AdvanceSeconds = .7;
    static readonly ImmutableArray<string> dayGiftIcons = ["gift-green-1", "gift-blue-1", "gift-red-2"];

    readonly Dictionary<RewardProgressData, BarGift> gifts = [];
    GiftBar bar = null!;
    float shown = progress.Share;

    public Counter Stars { get; private set; } = null!;

    static string PictureOf(RewardProgressData gift) => gift.Icon ?? dayGiftIcons.ElementAtOrDefault(gift.IconSpriteIndex) ?? dayGiftIcons[0];

    public static string ColourOf(RewardProgressData gift) => GiftBoxSpriteContainer.FindBySprite(Run.Current.Get<Pictures>().Of(PictureOf(gift))).Key;

    protected override Component Build()
    {
        foreach (var gift in progress.Gifts)
        {
            bool wasGiven = progress.IsGiven(gift);
            gifts[gift] = new(gift.Percent / 100f, gift.RewardItems, () => wasGiven)
                { Picture = PictureOf(gift), Size = (gift.Percent == 100 ? LastGiftSize : GiftSize) * gift.Scale };
        }
        return Layers(
            Medallion().At(0, .5f, 4, -8),
            Row(40,
                TaskParts.Title(TranslationUtil.Get($"Tasks/Day/{day.DayNumber}"), 54).Grow(),
                Stars = StarViewController.Make(),
                CoinViewController.Make(leadsToShop: false)).Size(BarWidth, 76).At(1, 0, -12, -6),
            (bar = GiftBar.Make(BarWidth, () => shown, gifts.Values, PercentWords, glides: false)).At(1, 1, -12, -22)).Fill();
    }

    Component Medallion() => Layers(
        Icon("day-medallion", Height),
        Column(-22, WhiteText(LocalizationTerms.Meta.Popup.TaskManager.Day, 34, Look.Normal.Outline), WhiteText(Digits(day.DayNumber), 70, Look.Normal.Outline)));

    string PercentWords() => Percent(DayProgress.Percent(shown));

    /// <summary>The bar moves up to what is stored, and the gifts that it reaches hop.</summary>
    public Tween Advance()
    {
        float before = shown;
        PlindoAudio.Play(AudioLibrary.STAR);
        return Object.Value(before, progress.Share, AdvanceSeconds, share => shown = (float)share).With(Ease.InOutQuad).OnEnd(() =>
        {
            foreach (var (gift, onBar) in gifts)
                if (DayProgress.Reaches(shown, gift) && !DayProgress.Reaches(before, gift)) bar.Hop(onBar);
        });
    }
}
