using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Tournaments;

/// <summary>All leagues in a row: the player's on its plate, the higher ones pale.</summary>
static class LeagueLadder
{
    const float Pale = .4f;

    /// <param name="isNamed">With their names, and the player's place in words.</param>
    public static Component Make(League own, float size, bool isNamed) =>
        Row(4, Each(own.Race.LeagueInfos, info => Step(own with { Number = info.CategoryNumber }, own.Number, size, isNamed))).Inset().Pad(20, Theme.Inner);

    static Component Step(League league, int own, float size, bool isNamed)
    {
        bool isOwn = league.Number == own;
        var emblem = Icon(isNamed ? league.Emblem : league.SmallEmblem, isOwn ? size : size * .84f);
        if (league.Number > own) emblem.Alpha = Pale;
        var step = Column(0,
            Layers(isOwn && isNamed ? emblem.Breathes() : emblem).Size(size, size),
            isNamed ? Text(league.Title).Sized(42).OneLine() : null,
            isNamed ? Text(isOwn ? LocalizationTerms.Contest.Race.YourLeague : " ").Sized(30).Coloured(Look.Normal.Lip).OneLine() : null).Pad(12, 12, 12, 20);
        return isOwn ? step.On("row-own") : step;
    }
}
