using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>Shows the sponsor's letter, with coins or a gift code in it.</summary>
public sealed class DynamicLetterPopup : BasePopup
{
    public const string Path = "popups/letter";

    const float PaperSize = 1060, TextWidth = 690;

    static DynamicLetterModel Letter => DynamicLetterContainer.Current.Letter;

    protected override bool HidesUnderOtherDialogs => true;

    protected override Component Build() => Layers(
        Icon("letter-paper", PaperSize),
        ExternalText(ServerWords.ToShownText(Letter.Title)).Sized(66).Size(TextWidth - 120, 90).At(.5f, 0, 0, 136),
        ExternalText(ServerWords.ToShownText(Letter.TextContent), lines: 5).InSpeechFont().Sized(38)
            .Size(TextWidth, 280).At(.5f, 0, 0, 262),
        Gift()?.At(.5f, 0, 0, 550),
        Button(Letter.RewardType == RewardType.Coin ? LocalizationTerms.General.Utils.Claim : LocalizationTerms.General.Utils.Ok, Claim)
            .AtLeast(400).At(.5f, 0, 0, 668).Named("go on"),
        CloseButton(CloseSelf).At(1, 0, -30, 0),
        Figure("mr-stamp", 560, "happy").At(1, 1, 360, 20));

    static Component? Gift() => Letter.RewardType switch
    {
        RewardType.Coin => Row(Theme.Inner, Icon("coin", 96), Text(Digits(Letter.CoinAmount)).Sized(62).OneLine()),
        RewardType.GifCode => Row(Theme.Inner, Icon("gift-code", 72), Text(LocalizationTerms.News.Code.Text).Sized(30).Wide(470))
            .Inset().Named("gift code"),
        _ => null,
    };

    void Claim()
    {
        var coins = DynamicLetterContainer.Current.Claim();
        if (coins != null) GiftUnpackerPopup.Show(coins);
        CloseNow();
    }
}
