using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Tournaments;

static class RocketTournamentSetup
{
    const FeaturesType Me = FeaturesType.RocketTournament;

    public static void Register(Run run) => run.Get<LevelScene>().Built += JoinLevel;

    static void JoinLevel(LevelParts parts)
    {
        var items = parts.Collectors.RocketTournament;
        var told = CoreContainer.GameLevelController;
        parts.Stakes.LoseNotices.Add(Me, () => LoseNotice.Of(items));
        parts.Stakes.PaidOut.Add(Me, () =>
        {
            if (items.IsActive) (told.HasItemCollectedInLevel, told.ItemCountCollected) = (true, items.TotalItemCollected);
        });
    }
}
