using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Tournaments;

/// <summary>Shows all leagues in a row. The player's league is highlighted, higher leagues are faded.</summary>
static class LeagueLadder
{
    const float HigherLeagueAlpha = .4f;

    /// <param name="showsNames">Also shows the leagues' names, and a label below the player's league.</param>
    public static Component Make(League playerLeague, float size, bool showsNames)
    {
        var leagues = playerLeague.Config.LeagueInfos.Select(info => playerLeague with { Number = info.CategoryNumber });
        return Row(4, Each(leagues, league => BuildLeague(league, playerLeague.Number, size, showsNames))).Inset().Pad(20, Theme.Inner);
    }

    static Component BuildLeague(League league, int playerLeagueNumber, float size, bool showsNames)
    {
        bool isOwn = league.Number == playerLeagueNumber;
        var emblem = Icon(showsNames ? league.Emblem : league.SmallEmblem, isOwn ? size : size * .84f);
        if (league.Number > playerLeagueNumber) emblem.Alpha = HigherLeagueAlpha;
        var step = Column(0,
            Layers(isOwn && showsNames ? emblem.Breathes() : emblem).Size(size, size),
            showsNames ? Text(league.Title).Sized(42).OneLine() : null,
            showsNames ? Text(isOwn ? LocalizationTerms.Contest.Race.YourLeague : " ").Sized(30).Coloured(Look.Normal.Outline)
                .OneLine() : null).Pad(12, 12, 12, 20);
        return isOwn ? step.On("row-own") : step;
    }
}
