using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tournaments;

/// <param name="Pictures">The names of the pictures, which are shown in a row above the words.</param>
sealed record Rule(string Words, params string[] Pictures);

/// <summary>Explains the rules of a contest, each on a card of its own.</summary>
sealed class TournamentInfoPopup : BasePopup
{
    public const string Path = "popups/contest-rules";
    const float CardWidth = 620, CardHeight = 300;
    const double SecondsBetweenCards = .14;

    Func<IEnumerable<Rule>> rules = () => [];

    public static void Show(Func<IEnumerable<Rule>> rules) =>
        MainContainer.PopupManager.ShowDialog<TournamentInfoPopup>(Path).rules = rules;

    protected override Component Build() => Layers(Panel(Look.Normal, LocalizationTerms.Contest.Rules, CloseSelf,
        Grid(2, Theme.Gap, rules().Select(Card).PopInTurn(SecondsBetweenCards, SecondsBetweenCards)),
        Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(360).Named("go on")).Wide(2 * CardWidth + 132)).Pad(0, 56, 0, 0);

    static Component Card(Rule rule) => Column(10,
        Row(Theme.Inner, Each(rule.Pictures, picture => Icon(picture, rule.Pictures.Length > 3 ? 120 : 140))).High(146),
        Speech(rule.Words).Sized(32).Wide(CardWidth - 64)).Inset().Size(CardWidth, CardHeight);
}
