using Wemble.Host;

namespace Wemble.AdsAnalytics;

/// <summary>Puts the town's films on the screen.</summary>
public sealed class Cinema(Run run)
{
    internal FilmScreen? Play(bool isRewarded, Action clicked, Action<bool> ended)
    {
        run.Note("A film has run.");
        ended(true);
        return null;
    }
}

sealed class FilmScreen
{
    public bool BreakOff() => false;
}
