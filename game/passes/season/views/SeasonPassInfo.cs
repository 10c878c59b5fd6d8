using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>Explains the season pass: won levels give medals, and medals lead to gifts.</summary>
public sealed class SeasonPassInfo : BasePopup
{
    public const string Path = "popups/season-pass-info";

    protected override Component Build() => Page("pass-medal", "pass-chest-rose", Words.Info.Lapse, CloseSelf);

    /// <summary>The contents of the dialog. The mini pass uses them too.</summary>
    /// <param name="endText">Says what happens at the end of the pass with gifts that the player hasn't taken.</param>
    internal static Component Page(string medal, string chest, string endText, Action close) => Panel(Look.Normal, Words.Info.Title, close,
        Row(12, Stage("star", Words.Info.Win), NextArrow(64), Stage(medal, Words.Info.Medals), NextArrow(64),
            Stage(chest, Words.Info.Gifts)).Inset(),
        Row(Theme.Gap, Icon("golden-ticket", 130), Speech(Words.Lesson.Golden).OneLine()),
        Caption(endText),
        Button(LocalizationTerms.General.Utils.Ok, close).AtLeast(300).Named("go on")).Wide(1160);

    static Component Stage(string picture, string text) =>
        Column(8, Icon(picture, 170).Size(180, 170), Heading(text).Sized(38).OneLine()).Wide(270);
}
