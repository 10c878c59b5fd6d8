using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <summary>After a race: the league that the player goes on in.</summary>
public sealed class LeagueUpgradePopup : BasePopup
{
    public const string Path = "popups/league";
    const float EmblemSize = 400, EmblemUp = -290;
    const double ChangesAfter = .7, ShrinkSeconds = .3;

    League before = null!, after = null!;
    Component emblem = null!;
    int rank;

    int Way => Math.Sign(after.Number - before.Number);

    /// <param name="rank">The last one; the table was there for a moment only. 0: not known.</param>
    public void DisplayLeagueInfo(League current, int next, int rank = 0) => (before, after, this.rank) = (current, current with { Number = next }, rank);

    protected override Component Build() => Layers(
        Way < 0 ? null : Layers(Rays(2200).At(.5f, .5f)).At(.5f, .5f, 0, EmblemUp),
        Person(Way < 0 ? "agha-joon" : "uncle-pinwheel", Way < 0 ? "talk" : "happy", Side.Left),
        Way < 0 ? Tea() : null,
        Person("toranj", Way > 0 ? "victory" : "idle", Side.Right),
        Emblems().At(.5f, .5f, 0, EmblemUp),
        Card().At(.5f, 1, 0, -36)).Size(Theme.ScreenWidth, Theme.ScreenHeight);

    static Component Person(string name, string animation, Side side) => Layers(Figure(name, 560, animation).To(side).Down()).Pad(70, 0, 70, 110).Fill();

    /// <summary>For comfort, at Agha Joon's feet.</summary>
    static Component Tea() => Layers(Layers(Icon("tea-for-two", 230)).PopsIn(ChangesAfter + 2 * ShrinkSeconds).To(Side.Left).Down()).Pad(240, 0, 240, 24).Fill();

    Component Emblems()
    {
        emblem = Layers(Icon(after.Emblem, EmblemSize).Breathes(1.04f)).PopsIn(Way == 0 ? .2 : ChangesAfter + ShrinkSeconds);
        if (Way == 0) return Layers(emblem);
        var old = Icon(before.Emblem, EmblemSize);
        old.Object.ScaleTo(0, ShrinkSeconds).With(Ease.InBack).After(ChangesAfter);
        return Layers(old, emblem);
    }

    Component Card() => Layers(
        Column(Theme.Gap,
                Speech(Way > 0 ? LocalizationTerms.Core.Feature.RocketTournament.Leauge1
                    : Way < 0 ? LocalizationTerms.Core.Feature.RocketTournament.Leauge2 : LocalizationTerms.Core.Feature.RocketTournament.Leauge3).Sized(38).OneLine(),
                LeagueLadder.Make(after, 128, isNamed: false),
                Row(36, rank > 0 ? LastRank() : null, Button(LocalizationTerms.General.Utils.Continue, CloseSelf).AtLeast(420).Named("go on")))
            .Pad(50, 104, 50, 48).Wide(940).On("panel"),
        Ribbon(ContestParts.Fill(LocalizationTerms.Fixed.RocketTournament.League, after.Title), 1080, "ribbon-turquoise").At(.5f, 0, 0, -70));

    Component LastRank()
    {
        var plate = RankPlate.Make();
        plate.Show(rank, true);
        return Row(12, Speech(LocalizationTerms.Contest.Race.LastRank).Sized(36).OneLine(), plate).Inset().Pad(26, Theme.Inner);
    }

    protected override void Started()
    {
        if (Way > 0) Object.Later(ChangesAfter + ShrinkSeconds, Cheer);
    }

    void Cheer()
    {
        PlindoAudio.Play(AudioLibrary.WIN_POP_UP);
        emblem.Object.Throw("stars");
        foreach (int side in new[] { -1, 1 }) Object.Throw("confetti", new Vector3(side * 760, -420, 0));
    }
}
