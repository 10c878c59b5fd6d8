using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>Shown after a race: whether the player moves up or down, and their new league.</summary>
public sealed class LeagueUpgradePopup : BasePopup
{
    public const string Path = "popups/league";
    const float EmblemSize = 400, EmblemOffset = -290;
    const double ChangeDelay = .7, ShrinkSeconds = .3;

    League oldLeague = null!, newLeague = null!;
    Component newEmblem = null!;
    int rank;

    /// <summary>1 if the player moves up, -1 if they move down, 0 if they stay in their league.</summary>
    int Direction => Math.Sign(newLeague.Number - oldLeague.Number);

    /// <param name="rank">The player's rank in the last race. 0 if it isn't known.</param>
    public void DisplayLeagueInfo(League raceLeague, int nextLeagueNumber, int rank = 0)
    {
        oldLeague = raceLeague;
        newLeague = raceLeague with { Number = nextLeagueNumber };
        this.rank = rank;
    }

    protected override Component Build() => Layers(
        Direction < 0 ? null : Layers(Rays(2200).At(.5f, .5f)).At(.5f, .5f, 0, EmblemOffset),
        Person(Direction < 0 ? "agha-joon" : "uncle-pinwheel", Direction < 0 ? "talk" : "happy", Side.Left),
        Direction < 0 ? ComfortingTea() : null,
        Person("toranj", Direction > 0 ? "victory" : "idle", Side.Right),
        Emblems().At(.5f, .5f, 0, EmblemOffset),
        ResultCard().At(.5f, 1, 0, -36)).Size(Theme.ScreenWidth, Theme.ScreenHeight);

    static Component Person(string name, string animation, Side side) =>
        Layers(Figure(name, 560, animation).To(side).AtBottom()).Pad(70, 0, 70, 110).Fill();

    /// <summary>A cup of tea to comfort a player who moves down.</summary>
    static Component ComfortingTea() =>
        Layers(Layers(Icon("tea-for-two", 230)).PopsIn(ChangeDelay + 2 * ShrinkSeconds).To(Side.Left).AtBottom())
            .Pad(240, 0, 240, 24).Fill();

    Component Emblems()
    {
        newEmblem = Layers(Icon(newLeague.Emblem, EmblemSize).Breathes(1.04f)).PopsIn(Direction == 0 ? .2 : ChangeDelay + ShrinkSeconds);
        if (Direction == 0) return Layers(newEmblem);
        var oldEmblem = Icon(oldLeague.Emblem, EmblemSize);
        oldEmblem.Object.ScaleTo(0, ShrinkSeconds).With(Ease.InBack).After(ChangeDelay);
        return Layers(oldEmblem, newEmblem);
    }

    string ResultText => Direction switch
    {
        > 0 => LocalizationTerms.Core.Feature.RocketTournament.Leauge1,
        < 0 => LocalizationTerms.Core.Feature.RocketTournament.Leauge2,
        _ => LocalizationTerms.Core.Feature.RocketTournament.Leauge3,
    };

    Component ResultCard() => Layers(
        Column(Theme.Gap,
                Speech(ResultText).Sized(38).OneLine(),
                LeagueLadder.Make(newLeague, 128, showsNames: false),
                Row(36, rank > 0 ? LastRank() : null, Button(LocalizationTerms.General.Utils.Continue, CloseSelf)
                    .AtLeast(420).Named("go on")))
            .Pad(50, 104, 50, 48).Wide(940).On("panel"),
        Ribbon(ContestParts.Format(LocalizationTerms.Fixed.RocketTournament.League, newLeague.Title), 1080, "ribbon-turquoise")
            .At(.5f, 0, 0, -70));

    Component LastRank()
    {
        var plate = RankPlate.Make();
        plate.Show(rank, isOwn: true);
        return Row(12, Speech(LocalizationTerms.Contest.Race.LastRank).Sized(36).OneLine(), plate).Inset().Pad(26, Theme.Inner);
    }

    protected override void Started()
    {
        if (Direction > 0) Object.Later(ChangeDelay + ShrinkSeconds, Celebrate);
    }

    void Celebrate()
    {
        PlindoAudio.Play(AudioLibrary.WIN_POP_UP);
        newEmblem.Object.StartBurst("stars");
        foreach (int side in new[] { -1, 1 }) Object.StartBurst("confetti", new Vector3(side * 760, -420, 0));
    }
}
