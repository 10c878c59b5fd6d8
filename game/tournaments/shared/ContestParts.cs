using System.Globalization;
using Wemble.LiveOps;
using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>Interface parts that the Champions' Contest and the Rocket Race share.</summary>
static class ContestParts
{
    public const float WindowWidth = 580, WindowHeight = 700, WordsWidth = 720;

    /// <summary>The arched picture window of a contest, with a countdown below it.</summary>
    /// <param name="timeLeft">Null: there is no countdown.</param>
    public static Component Window(string background, Func<string>? timeLeft, params ReadOnlySpan<Component?> pictures) => Layers([
        Layers([Icon(background, WindowHeight), .. pictures]).Size(WindowWidth, WindowHeight).Named("window"),
        timeLeft == null ? null : Counter(Icon("clock", 66), Countdown(timeLeft)).Size(250, 58).At(.5f, 1, 0, 14).Named("timer")]);

    /// <summary>
    /// The layout of the dialogs in which the player joins a contest: the window on one side, text and buttons on the other.
    /// </summary>
    public static Component Entry(string title, Action close, Component window, params ReadOnlySpan<Component?> parts) =>
        Layers(Panel(Look.Normal, title, close, Row(54, window, Column(34, parts).Wide(WordsWidth))).Wide(1462)).Pad(0, 50, 0, 0);

    public static string TimeUntil(DateTimeOffset? end)
    {
        var now = Run.Current.Clock.Utc;
        if (end == null || now >= end) return LocalizationTerms.Fixed.Tournament.Over;
        return TimeUtil.GetTimeStringWithDayOrTime(end.Value - now);
    }

    public static string Format(string template, params object[] values) => string.Format(CultureInfo.InvariantCulture, template, values);

    public static TableLine Line(int rank, string name, string? avatar, int score, bool isOwn) =>
        new(rank, ServerWords.ToShownText(name), TournamentAvaterConfig.Current.Select(avatar), score)
        {
            IsOwn = isOwn,
            IsResident = !isOwn && ServerWords.IsResident(name),
        };

    /// <summary>Prizes 0 to 2 of a list are shown as chests, 3 and 4 as gift boxes. Any others look like the first one.</summary>
    public static string PrizePicture(int index) => index switch
    {
        1 => "prize-chest-2",
        2 => "prize-chest-3",
        3 => "gift-green-1",
        4 => "gift-blue-1",
        _ => "prize-chest-1",
    };

    /// <summary>Returns whether the computer is online. If it isn't, shows the player the given error message.</summary>
    public static bool CheckOnlineOrShowError(string errorMessage)
    {
        bool isOnline = NetUtil.HasInternetConnection();
        if (!isOnline) PurchaseFeedback.ShowFailure(errorMessage);
        return isOnline;
    }

    /// <summary>
    /// Runs the action if the player has a name and an avatar. Otherwise opens the profile dialog first, and runs the action only if the
    /// player fills it in.
    /// </summary>
    public static void WithProfile(Action action)
    {
        if (TournamentPref.HasProfile)
        {
            action();
            return;
        }
        var dialog = MainContainer.PopupManager.ShowDialog<ProfilePopup>(ProfilePopup.Path);
        dialog.NameHeading = LocalizationTerms.Contest.Profile;
        dialog.OnClose = () =>
        {
            if (TournamentPref.HasProfile) action();
        };
    }
}
