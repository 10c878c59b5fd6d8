using Wemble.Meta;

namespace Wemble.Gifts;

/// <summary>
/// The cinema's icon on the map. Its text is the cinema's name while a video can be watched, and otherwise the time until the next video.
/// </summary>
static class RewardVideoView
{
    /// <returns>Null if the cinema isn't open for the player.</returns>
    public static Component? Make(RewardVideoLogic cinema)
    {
        cinema.Init();
        if (!cinema.IsOpen) return null;
        bool hadVideo = true;  // if a video is ready from the start, the icon doesn't bounce
        MapIcon icon = null!;  // declared first, because CheckState below uses it
        icon = Parts.Part(name: "tickets", new MapIcon(Picture, Open) { UpperText = Text, IsThere = CheckState });
        return icon;

        string Picture() => cinema.HasVideo ? "tickets-ready" : "tickets-waiting";
        string Text() => cinema.HasVideo ? LocalizationTerms.Film.Tickets.Icon : TimeUtil.ConvertToTextFormat(cinema.TimeToNextVideo);

        // The map asks regularly whether the icon is there. It always is, but its state may have changed.
        bool CheckState()
        {
            cinema.CheckState();
            if (cinema.HasVideo && !hadVideo) icon.Bounce();
            hadVideo = cinema.HasVideo;
            return true;
        }
    }

    static void Open() => MainContainer.PopupManager.ShowDialog<RewardVideoPopup>(RewardVideoPopup.Path);
}
