using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>The form with which a player founds or edits a team.</summary>
/// <param name="team">Null for a new team. Only then the player can choose the name.</param>
sealed class TeamForm(Team? team)
{
    const int MaxNameLength = 20, MaxDescriptionLength = 120;
    const float FieldWidth = 760;

    TeamBadge badge = TeamBadge.Read(team?.Avatar);
    bool isPrivate = team?.IsPrivate ?? false;
    int minLevel = team?.MinLevelToJoin ?? OwnLevel;
    Field descriptionField = null!;
    Button lowerLevelButton = null!, raiseLevelButton = null!;

    static int OwnLevel => MainContainer.MetaInventory.LastLevel;

    public Field? NameField { get; private set; }
    public Component? NameLine { get; private set; }
    public Component? TypeLine { get; private set; }

    /// <summary>The values that the player has entered.</summary>
    public TeamDraft Draft
    {
        get
        {
            string? name = NameField == null ? null : StringUtility.RemoveEmojis(NameField.Text);
            return new($"{badge}", name, StringUtility.RemoveEmojis(descriptionField.Text), minLevel, isPrivate);
        }
    }

    /// <summary>Makes the page with the form. The banner beside it shows the badge and the name as they are now.</summary>
    /// <param name="confirm">The button below the form.</param>
    public Component Page(Component confirm)
    {
        string currentName = ClanWords.WithoutEmojis(team?.Name ?? "");
        NameLine = MakeNameLine();
        var descriptionLine = MakeDescriptionLine();
        TypeLine = MakeTypeLine();
        return ClanParts.PlainPage(Column(36, NameLine, descriptionLine, TypeLine, MakeLevelLine(), confirm),
            ClanParts.TeamBanner(() => badge, () => NameField?.Text ?? currentName, () => team?.MembersCount ?? 1).Tap(ChooseBadge),
            ClanParts.SideButton(Row(12, Icon("icon-edit", 52), Text(LocalizationTerms.Clan.Tabs.CreateTeam.EditAvatar.Title)), ChooseBadge)
                .Named("choose badge"));
    }

    void ChooseBadge() => ClanPopup.Show<ClanTeamBadgePopup>(ClanTeamBadgePopup.Path).Setup(badge, chosen => badge = chosen);

    static Component Line(string title, Component choice) =>
        Row(Theme.Gap, Layers(Heading(title).Sized(40).OneLine().To(Side.Start)).Wide(320), choice);

    Component? MakeNameLine()
    {
        if (team != null) return null;
        NameField = Field(FieldWidth, "", LocalizationTerms.Clan.Find.NameExample).Named("name");
        NameField.MaxLetters = MaxNameLength;
        return Line(LocalizationTerms.Clan.Tabs.CreateTeam.TeamName.Title, NameField);
    }

    Component MakeDescriptionLine()
    {
        string text = ClanWords.WithoutEmojis(team?.Description ?? "");
        descriptionField = Field(FieldWidth, text, LocalizationTerms.Clan.Tabs.CreateTeam.Description.Placeholder).Named("description");
        descriptionField.MaxLetters = MaxDescriptionLength;
        return Line(LocalizationTerms.Clan.Tabs.CreateTeam.DescriptionInput.Title, descriptionField);
    }

    Component MakeTypeLine() => Line(LocalizationTerms.Clan.Tabs.CreateTeam.TeamType.Title,
        Stepper.Make("type", Text("").Shows(() => isPrivate, ClanWords.TeamType), FieldWidth, _ => isPrivate = !isPrivate).Part);

    Component MakeLevelLine()
    {
        var value = Text("").Shows(() => minLevel, Digits);
        (var part, lowerLevelButton, raiseLevelButton) = Stepper.Make("level", value, FieldWidth, StepLevel, repeats: true);
        return Line(LocalizationTerms.Clan.Tabs.CreateTeam.RequiredLevel.Title, part);
    }

    /// <summary>
    /// Changes the minimum level by one. If the highest or lowest possible level is reached, shows a message instead, and disables the
    /// button until the player taps the other one.
    /// </summary>
    void StepLevel(int step)
    {
        bool isUp = step > 0;
        var usedButton = isUp ? raiseLevelButton : lowerLevelButton;
        var otherButton = isUp ? lowerLevelButton : raiseLevelButton;
        int limit = isUp ? OwnLevel : ClanConfig.Teams.UnlockedLevel;

        bool isAtLimit = minLevel == limit;
        otherButton.Usable = true;
        usedButton.Usable = !isAtLimit;
        if (!isAtLimit)
        {
            minLevel += step;
            return;
        }
        string message = isUp
            ? LocalizationTerms.Clan.Error.CreateTeam.HigherThanYourOwnLevel
            : LocalizationTerms.Clan.Error.CreateTeam.LowerThanMinLevel;
        ClanAnimatedErrorText.Show(message, usedButton);
    }
}
