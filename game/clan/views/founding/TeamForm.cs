using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>What a team is to be like: the one form of founding and editing.</summary>
/// <param name="team">Null for a new one, which has yet to get its name.</param>
sealed class TeamForm(Team? team)
{
    const int LongestName = 20, LongestDescription = 120;
    const float FieldWidth = 760;

    TeamBadge badge = TeamBadge.Read(team?.Avatar);
    bool isPrivate = team?.IsPrivate ?? false;
    int level = team?.MinLevelToJoin ?? OwnLevel;
    Field description = null!;
    Button lower = null!, raise = null!;

    static int OwnLevel => MainContainer.MetaInventory.LastLevel;

    public Field? Name { get; private set; }
    public Component? NameLine { get; private set; }
    public Component? TypeLine { get; private set; }

    public TeamDraft Draft => new($"{badge}", Name == null ? null : StringUtility.RemoveEmojis(Name.Text), StringUtility.RemoveEmojis(description.Text), level, isPrivate);

    /// <summary>Inside a view's building. The cloth shows badge and name while they are chosen.</summary>
    public Component Page(Component confirm)
    {
        string ownName = ClanWords.WithoutEmojis(team?.Name ?? "");
        return ClanParts.PlainPage(Column(36, NameLine = MakeNameLine(), DescriptionLine(), TypeLine = MakeTypeLine(), LevelLine(), confirm),
            ClanParts.Cloth(() => badge, () => Name?.Text ?? ownName, () => team?.MembersCount ?? 1).Tap(ChooseBadge),
            ClanParts.SideButton(Row(12, Icon("icon-edit", 52), Text(LocalizationTerms.Clan.Tabs.CreateTeam.EditAvatar.Title)), ChooseBadge).Named("choose badge"));
    }

    void ChooseBadge() => ClanPopup.Show<ClanTeamBadgePopup>(ClanTeamBadgePopup.Path).Setup(badge, chosen => badge = chosen);

    static Component Line(string title, Component choice) => Row(Theme.Gap, Layers(Heading(title).Sized(40).OneLine().To(Side.Start)).Wide(320), choice);

    Component? MakeNameLine()
    {
        if (team != null) return null;
        Name = Field(FieldWidth, "", LocalizationTerms.Clan.Find.NameExample).Named("name");
        Name.MaxLetters = LongestName;
        return Line(LocalizationTerms.Clan.Tabs.CreateTeam.TeamName.Title, Name);
    }

    Component DescriptionLine()
    {
        description = Field(FieldWidth, ClanWords.WithoutEmojis(team?.Description ?? ""), LocalizationTerms.Clan.Tabs.CreateTeam.Description.Placeholder).Named("description");
        description.MaxLetters = LongestDescription;
        return Line(LocalizationTerms.Clan.Tabs.CreateTeam.DescriptionInput.Title, description);
    }

    Component MakeTypeLine() => Line(LocalizationTerms.Clan.Tabs.CreateTeam.TeamType.Title,
        Stepper.Make("type", Text("").Shows(() => isPrivate, ClanWords.TeamType), FieldWidth, _ => isPrivate = !isPrivate).Part);

    Component LevelLine()
    {
        (var part, lower, raise) = Stepper.Make("level", Text("").Shows(() => level, Digits), FieldWidth, StepLevel, repeats: true);
        return Line(LocalizationTerms.Clan.Tabs.CreateTeam.RequiredLevel.Title, part);
    }

    /// <summary>An arrow rests once it has met its bound, until the other is used.</summary>
    void StepLevel(int by)
    {
        var (used, other, bound) = by > 0 ? (raise, lower, OwnLevel) : (lower, raise, ClanConfig.Teams.UnlockedLevel);
        (other.Usable, used.Usable) = (true, level != bound);
        if (used.Usable) level += by;
        else ClanAnimatedErrorText.Show(by > 0 ? LocalizationTerms.Clan.Error.CreateTeam.HigherThanYourOwnLevel : LocalizationTerms.Clan.Error.CreateTeam.LowerThanMinLevel, used);
    }
}
