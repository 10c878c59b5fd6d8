using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

public sealed class SeasonPassInfo : BasePopup
{
    public const string Path = "popups/season-pass-info";

    protected override Component Build() => Page("pass-medal", "pass-chest-rose", Words.Info.Lapse, CloseSelf);

    /// <param name="atTheEnd">What becomes of gifts that were not taken.</param>
    internal static Component Page(string medal, string chest, string atTheEnd, Action close) => Panel(Look.Normal, Words.Info.Title, close,
        Row(12, Stage("star", Words.Info.Win), NextArrow(64), Stage(medal, Words.Info.Medals), NextArrow(64), Stage(chest, Words.Info.Gifts)).Inset(),
        Row(Theme.Gap, Icon("golden-ticket", 130), Speech(Words.Lesson.Golden).OneLine()),
        Caption(atTheEnd),
        Button(LocalizationTerms.General.Utils.Ok, close).AtLeast(300).Named("go on")).Wide(1160);

    static Component Stage(string picture, string words) => Column(8, Icon(picture, 170).Size(180, 170), Heading(words).Sized(38).OneLine()).Wide(270);
}
