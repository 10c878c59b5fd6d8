using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>Shows how many medals a level gives, by its difficulty, on the first try and on later tries.</summary>
public sealed class SeasonPassMedalIntro : BasePopup
{
    public const string Path = "popups/season-pass-medals";
    const float ColumnWidth = 260;

    static SeasonPassContainer Pass => MainContainer.SeasonPassContainer;

    protected override void OnCreated()
    {
        base.OnCreated();
        SeasonPassPref.SetShownMedalIntro();
    }

    protected override Component Build() => Panel(Look.Normal, Words.Medals.Title, CloseSelf,
        Row(0, Space(ColumnWidth), Caption(Words.Medals.FirstTry).OneLine().Wide(ColumnWidth), Caption(Words.Medals.Later).OneLine()
            .Wide(ColumnWidth)),
        Line(Words.Medals.Normal, DifficultyUi.Normal),
        Line(LocalizationTerms.General.Utils.Hard, DifficultyUi.Difficult),
        Line(LocalizationTerms.General.Popup.LevelStart.SuperHard, DifficultyUi.Super),
        Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300).Named("go on")).Wide(960);

    static Component Line(string name, DifficultyUi difficulty) => Row(0,
            Heading(name).Coloured(Look.Of(difficulty).Outline).OneLine().Wide(ColumnWidth),
            Medals(tries: 1, difficulty),
            Medals(tries: 2, difficulty))
        .Inset(Look.Of(difficulty));

    static Component Medals(int tries, DifficultyUi difficulty)
    {
        int count = SeasonPassTableItem.GetPointRewardFromTable(Pass.MedalsTable, tries, difficulty);
        return Layers(Row(10, Icon(Pass.Medal, 80), Text(Times(count)).Sized(52).OneLine())).Wide(ColumnWidth);
    }
}
