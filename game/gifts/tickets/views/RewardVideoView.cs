using Wemble.Meta;

namespace Wemble.Gifts;

/// <summary>The cinema's icon: its name while a film can be watched, else the time until the next.</summary>
static class RewardVideoView
{
    public static Component? Make(RewardVideoLogic cinema)
    {
        cinema.Init();
        if (!cinema.IsOpen) return null;
        bool hadVideo = true;
        MapIcon icon = null!;
        return icon = Parts.Part("tickets", new MapIcon(() => cinema.HasVideo ? "tickets-ready" : "tickets-waiting", Open) { Timer = Words, IsThere = Check });

        string Words() => cinema.HasVideo ? LocalizationTerms.Film.Tickets.Icon : TimeUtil.ConvertToTextFormat(cinema.TimeToNextVideo);

        bool Check()
        {
            cinema.CheckState();
            if (cinema.HasVideo && !hadVideo) icon.Bounce();
            hadVideo = cinema.HasVideo;
            return true;
        }
    }

    static void Open() => MainContainer.PopupManager.ShowDialog<RewardVideoPopup>(RewardVideoPopup.Path);
}
