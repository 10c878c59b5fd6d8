using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Tournaments;

/// <summary>Uncle Pinwheel and his rocket on its pad.</summary>
sealed class RaceWindow
{
    readonly Figure rocket = Figure("race-rocket", 500, "idle"), uncle = Figure("uncle-pinwheel", 330, "idle");

    public Component Part { get; }

    public RaceWindow()
    {
        // The stage is a picture: the pad does not change sides with the language.
        float right = Run.Current.Get<Reading>().RightToLeft ? -1 : 1;
        var sky = Layers(rocket.At(.5f, 1, 66 * right, 14), uncle.At(.5f, 1, -156 * right, -14)).Size(ContestParts.WindowWidth, ContestParts.WindowHeight);
        sky.Object.Add(new Block { Cut = SkiaSharp.SKRect.Create(-ContestParts.WindowWidth / 2, 16 - ContestParts.WindowHeight / 2, ContestParts.WindowWidth, ContestParts.WindowHeight) });
        Part = ContestParts.Window("race-stage", TimeLeft, sky);
    }

    static string TimeLeft()
    {
        RocketTournamentLogic.Current.NoticeEnd();
        return ContestParts.TimeUntil(RocketTournamentLogic.Current.End);
    }

    /// <returns>Seconds until it is gone.</returns>
    public double Launch()
    {
        uncle.Puppet.Play("happy");
        rocket.Puppet.Play("launch");
        return rocket.Puppet.Length("launch");
    }

    /// <summary>False after it has told the player why they can't go on.</summary>
    public static bool IsOpen(string offline)
    {
        if (!ContestParts.NeedsNetwork(offline)) return false;
        bool isOver = RocketTournamentLogic.Current.IsTimeUp;
        if (isOver) PurchaseFeedback.ShowFailure(LocalizationTerms.Fixed.RocketTournament.LeagueOver);
        return !isOver;
    }
}
