using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Tournaments;

/// <summary>A picture of Uncle Pinwheel and his rocket, with the time until the race ends.</summary>
sealed class RaceWindow
{
    readonly Figure rocket = Figure("race-rocket", 500, "idle"), uncle = Figure("uncle-pinwheel", 330, "idle");

    public Component View { get; }

    public RaceWindow()
    {
        // Persian screens are mirrored, but this window's background picture isn't. So the figures mustn't change their places either.
        var reading = Run.Current.Get<Reading>();
        var figures = Layers(
            rocket.At(x: .5f, y: 1, dx: reading.Unmirrored(66), dy: 14),
            uncle.At(x: .5f, y: 1, dx: reading.Unmirrored(-156), dy: -14))
            .Size(ContestParts.WindowWidth, ContestParts.WindowHeight);

        // Show the figures only inside the window. Otherwise the rocket would fly across the whole dialog.
        const float halfWidth = ContestParts.WindowWidth / 2, halfHeight = ContestParts.WindowHeight / 2;
        var visibleArea = new SkiaSharp.SKRect(-halfWidth, -halfHeight, halfWidth, halfHeight);
        visibleArea.Offset(0, 16);  // a little lower than the window, or the rocket's lower end would be cut off
        figures.Object.Add(new Block { ClipArea = visibleArea });
        View = ContestParts.Window("race-stage", TimeLeft, figures);
    }

    static string TimeLeft()
    {
        RocketTournamentLogic.Current.SwitchToClaimIfOver();
        return ContestParts.TimeUntil(RocketTournamentLogic.Current.ExpectedEnd);
    }

    /// <returns>How many seconds the launch takes.</returns>
    public double Launch()
    {
        uncle.Puppet.Play("happy");
        rocket.Puppet.Play("launch");
        return rocket.Puppet.Length("launch");
    }

    /// <summary>Returns whether the player is online and the race is still running. If not, shows an error message.</summary>
    /// <param name="offlineMessage">The error message if the player is offline.</param>
    public static bool CheckRaceIsOpen(string offlineMessage)
    {
        if (!ContestParts.CheckOnlineOrShowError(offlineMessage)) return false;
        bool isOver = RocketTournamentLogic.Current.IsTimeUp;
        if (isOver) PurchaseFeedback.ShowFailure(LocalizationTerms.Fixed.RocketTournament.LeagueOver);
        return !isOver;
    }
}
