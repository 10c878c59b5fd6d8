using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>
/// Makes the parts that several dialogs of the teams use. A page fills a large dialog or one of its tabs: it has a list or a form, and a
/// narrow column beside it.
/// </summary>
static class ClanParts
{
    public const float SideWidth = 440, MainWidth = 1184, PageHeight = 808;
    public const float ListHeadHeight = 76, ListHeight = PageHeight - ListHeadHeight - 8;

    const float Gap = 44;

    public static Picture Picture(string name) => Run.Current.Get<Pictures>().Of(name);

    /// <summary>
    /// The panel of a large dialog. It is a little below the middle, because there are tabs or a title on its upper edge.
    /// </summary>
    public static LayersBox Sheet(Component page, Action close) => Layers(
        Layers(page).Pad(Gap, 44, Gap, 48).On("panel").Fill().Named("panel"),
        CloseButton(close).At(1, 0, 24, -46)).Size(1756, 900).At(.5f, .5f, 0, 56);

    /// <summary>A page whose side column ends with an explanation of the leaf, which marks residents (computer players).</summary>
    public static Component Page(Component main, params ReadOnlySpan<Component?> side) =>
        PlainPage(main, Column(0, Column(Theme.Inner, side).Grow(), Portrait.Legend().High(50)).Size(SideWidth, PageHeight));

    /// <summary>A page without the explanation of the leaf, for pages that don't show any residents.</summary>
    public static Component PlainPage(Component main, params ReadOnlySpan<Component?> side) =>
        Row(Gap, Column(Theme.Inner, side).Size(SideWidth, PageHeight), Layers(main).Size(MainWidth, PageHeight));

    public static Button SideButton(Component face, Action tapped, ButtonLook? look = null) =>
        Button(face, tapped, look ?? ButtonLook.Secondary).Size(420, 108);
    public static Button SideButton(string words, Action tapped, ButtonLook? look = null) => SideButton(Text(words), tapped, look);

    public static Button SearchButton() =>
        SideButton(Row(12, Icon("icon-search", 56), Text(LocalizationTerms.Clan.Tabs.JoinTeam.SearchButton)),
        () => ClanPopup.Show<ClanSearchPopup>(ClanSearchPopup.Path)).Named("search");

    /// <summary>A cloth banner with the badge of a team, its name and the number of its members.</summary>
    public static Component TeamBanner(Func<TeamBadge> badge, Func<string> name, Func<int> members) => Layers(
        Icon("team-cloth"),
        TeamAvatarImage.Make(220).Follows(badge).At(.5f, 0, 0, 80),
        Layers(ExternalText("").Sized(38).OneLine().Shows(name, text => ClanWords.Plain(text, ClanWords.MaxNameLength))).Size(280, 56)
            .At(.5f, 0, 0, 316),
        Caption("").Sized(32).Shows(members, ClanWords.Members).At(.5f, 0, 0, 374)).Size(SideWidth, 560).Named("cloth");

    /// <summary>The banner of a team that can be replaced by another one while the banner is shown.</summary>
    /// <param name="currentTeam">Returns the team. If it returns null, the banner doesn't change.</param>
    /// <param name="formatName">Prepares the team's name for showing it.</param>
    public static Component TeamBanner(Team firstTeam, Func<Team?> currentTeam, Func<string, string> formatName)
    {
        // PERF: the banner calls its three functions in every frame, so the badge and the name are only read once from each Team object.
        var team = firstTeam;
        var badge = TeamBadge.Read(team.Avatar);
        string name = formatName(team.Name);
        void UpdateTeam()
        {
            var current = currentTeam();
            if (current == null || ReferenceEquals(current, team)) return;
            team = current;
            badge = TeamBadge.Read(team.Avatar);
            name = formatName(team.Name);
        }
        int CountMembers()
        {
            UpdateTeam();
            return team.MembersCount;
        }
        return TeamBanner(() => badge, () => name, CountMembers);
    }

    /// <summary>The banner of the player's own team. A tap opens a dialog about the team.</summary>
    public static Component OwnTeamBanner(Team team) =>
        TeamBanner(team, () => ClanController.Current.Models.MyTeam, ServerWords.ToShownText).Tap(ClanAboutMyTeamPopup.Open);

    /// <summary>The avatar of a user, with a mark if the user is online.</summary>
    public static Component UserAvatar(User user, float size)
    {
        var avatar = Portrait.Make(size, ClanAvatarsUtilities.PictureOf(user.Avatar), ServerWords.IsResident(user.ProfileName));
        return user.IsOnline ? avatar.Holding(Icon("mark-online", size * .34f).At(1, 0, 2, -2)) : avatar;
    }

    /// <summary>
    /// A sentence with a name in it. The name gets a label of its own, because a name in another script could change the order of the whole
    /// sentence.
    /// </summary>
    /// <param name="sentence">The sentence, with {0} in the place of the name.</param>
    /// <param name="style">Sets size and colour of each label.</param>
    public static Component Sentence(string sentence, string name, Func<Label, Label> style)
    {
        Label? MakeLabel(string text) => text.Trim() == "" ? null : style(ExternalText(text.Trim()));
        string[] parts = sentence.Split("{0}", 2);
        return Row(8, MakeLabel(parts[0]), MakeLabel(ClanWords.Name(name)), MakeLabel(parts[^1]));
    }

    /// <summary>An icon and a number on a pale background with round ends.</summary>
    public static Component NumberWithIcon(Sprite icon, Label value, float width) =>
        Row(6, icon, value.Sized(36).OneLine().Grow()).Pad(12, 0, 14, 0).Size(width, 60).On(Theme.SoftInk.WithAlpha(30), 30);

    public static Component JoiningGift() => Row(12,
        Caption(LocalizationTerms.Clan.Intro.Gift).Sized(30).OneLine(), Icon("coin", 56), Text(Digits(ClanConfig.Teams.RewardCoins()))
            .Sized(42)).Inset();

    /// <summary>Three pictures with sentences that explain what teams are good for.</summary>
    public static Component[] Explanations(float width) =>
    [
        Explanation(width, "tab-team", LocalizationTerms.Clan.About.Step1),
        Explanation(width, "heart", LocalizationTerms.Clan.About.Step2),
        Explanation(width, "mark-help", LocalizationTerms.Clan.About.Step3),
    ];

    static Component Explanation(float width, string picture, string text) =>
        Row(32, Icon(picture, 130), Speech(text).Sized(40).To(Side.Start).Grow()).Inset().Size(width, 190);
}
