using Wemble.AdsAnalytics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>Tells the player how many coins the video on the TV brings, and asks whether to watch it.</summary>
public sealed class TvPopup : MessagePopup
{
    public const string Path = "popups/tv";

    /// <summary>Called when the player wants to watch the video.</summary>
    public Action Accepted { get; set; } = () => { };

    protected override Component Build() => Notice(LocalizationTerms.Meta.Hud.FreeReward,
        Row(Theme.Gap, Icon("tv-ready", 210),
            Row(14, Icon("coin", 110), Text(Digits(new TvAdvController().GetRewardCoin())).Sized(76).OneLine())),
        LocalizationTerms.Meta.Popup.Tv.Ask,
        Button(Row(16, Icon("badge-video", 66), Text(LocalizationTerms.Film.Tickets.Watch)), Watch).AtLeast(420).Named("watch"));

    void Watch()
    {
        if (IsClosing) return;
        CloseNow();
        Accepted();
    }
}
