using System.Globalization;
using Wemble.LiveOps;
using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>What the screens of both contests are made of.</summary>
static class ContestParts
{
    public const float WindowWidth = 580, WindowHeight = 700, WordsWidth = 720;

    /// <summary>The arched window, with the time that is left on its sill.</summary>
    public static Component Window(string stage, Func<string> timeLeft, params ReadOnlySpan<Component?> inside) => Layers([
        Layers([Icon(stage, WindowHeight), .. inside]).Size(WindowWidth, WindowHeight).Named("window"),
        Counter(Icon("clock", 66), Countdown(timeLeft)).Size(250, 58).At(.5f, 1, 0, 14).Named("timer")]);

    /// <summary>The way in: the window, and beside it what the contest asks.</summary>
    public static Component Entry(string title, Action close, Component window, params ReadOnlySpan<Component?> parts) =>
        Layers(Panel(Look.Normal, title, close, Row(54, window, Column(34, parts).Wide(WordsWidth))).Wide(1462)).Pad(0, 50, 0, 0);

    public static string TimeUntil(DateTimeOffset? end) => end - Run.Current.Clock.Utc is { Ticks: > 0 } left
        ? TimeUtil.GetTimeStringWithDayOrTime(left) : LocalizationTerms.Fixed.Tournament.Over;

    public static string Fill(string words, params object[] places) => string.Format(CultureInfo.InvariantCulture, words, places);

    public static TableLine Line(int rank, string name, string? avatar, int score, bool isOwn) =>
        new(rank, ServerWords.Shown(name), TournamentAvaterConfig.Current.Select(avatar), score) { IsOwn = isOwn, IsResident = !isOwn && ServerWords.IsResident(name) };

    /// <summary>By the place of a prize in its list: three chests, then gift boxes.</summary>
    public static string PrizePicture(int index) => index switch { 1 or 2 => $"prize-chest-{index + 1}", 3 => "gift-green-1", 4 => "gift-blue-1", _ => "prize-chest-1" };

    /// <summary>False after it has told the player that there is none.</summary>
    public static bool NeedsNetwork(string complaint)
    {
        if (!NetUtil.HasInternetConnection()) PurchaseFeedback.ShowFailure(complaint);
        return NetUtil.HasInternetConnection();
    }

    /// <summary>Asks for name and face first where one is missing; a player who gives none gets no further.</summary>
    public static void WithProfile(Action then)
    {
        if (TournamentPref.HasProfile) then();
        else MainContainer.PopupManager.ShowDialog<ProfilePopup>(ProfilePopup.Path).OnClose = () =>
        {
            if (TournamentPref.HasProfile) then();
        };
    }
}
