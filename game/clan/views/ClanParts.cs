using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>What the teams' screens are made of. Every page has a side, and a list or form beside it.</summary>
static class ClanParts
{
    public const float SideWidth = 440, MainWidth = 1184, PageHeight = 808, HeadHeight = 76, ListHeight = PageHeight - HeadHeight - 8;

    const float Gap = 44;

    public static Picture Picture(string name) => Run.Current.Get<Pictures>().Of(name);

    /// <summary>It lies a little low, to leave room for what stands on its upper edge.</summary>
    public static LayersBox Sheet(Component page, Action close) => Layers(
        Layers(page).Pad(Gap, 44, Gap, 48).On("panel").Fill().Named("panel"),
        CloseButton(close).At(1, 0, 24, -46)).Size(1756, 900).At(.5f, .5f, 0, 56);

    /// <summary>The leaf's legend stands at the foot of the side.</summary>
    public static Component Page(Component main, params ReadOnlySpan<Component?> side) =>
        PlainPage(main, Column(0, Column(Theme.Inner, side).Grow(), Portrait.Legend().High(50)).Size(SideWidth, PageHeight));

    /// <summary>For pages on which no resident is seen.</summary>
    public static Component PlainPage(Component main, params ReadOnlySpan<Component?> side) =>
        Row(Gap, Column(Theme.Inner, side).Size(SideWidth, PageHeight), Layers(main).Size(MainWidth, PageHeight));

    public static Button SideButton(Component face, Action tapped, ButtonLook? look = null) => Button(face, tapped, look ?? ButtonLook.Secondary).Size(420, 108);
    public static Button SideButton(string words, Action tapped, ButtonLook? look = null) => SideButton(Text(words), tapped, look);

    public static Button SearchButton() => SideButton(Row(12, Icon("icon-search", 56), Text(LocalizationTerms.Clan.Tabs.JoinTeam.SearchButton)),
        () => ClanPopup.Show<ClanSearchPopup>(ClanSearchPopup.Path)).Named("search");

    /// <summary>The hanging with a team's badge, name and members.</summary>
    public static Component Cloth(Func<TeamBadge> badge, Func<string> name, Func<int> members) => Layers(
        Icon("team-cloth"),
        TeamAvatarImage.Make(220).Follows(badge).At(.5f, 0, 0, 80),
        Layers(ExternalText("").Sized(38).OneLine().Shows(name, words => ClanWords.Plain(words, ClanWords.LongestName))).Size(280, 56).At(.5f, 0, 0, 316),
        Caption("").Sized(32).Shows(members, ClanWords.Members).At(.5f, 0, 0, 374)).Size(SideWidth, 560).Named("cloth");

    /// <param name="team">The last one that it gave stays, should it give none.</param>
    public static Component Cloth(Team first, Func<Team?> team, Func<string, string> name)
    {
        var (last, badge, words) = (first, TeamBadge.Read(first.Avatar), name(first.Name));
        Team Now()
        {
            if (team() is { } now && !ReferenceEquals(now, last)) (last, badge, words) = (now, TeamBadge.Read(now.Avatar), name(now.Name));
            return last;
        }
        return Cloth(() => badge, () => words, () => Now().MembersCount);
    }

    /// <summary>A tap on it tells more.</summary>
    public static Component OwnCloth(Team team) => Cloth(team, () => ClanController.Current.Models.MyTeam, ServerWords.Shown).Tap(ClanAboutMyTeamPopup.Open);

    public static Component Face(User user, float size)
    {
        var face = Portrait.Make(size, ClanAvatarsUtilities.PictureOf(user.Avatar), ServerWords.IsResident(user.ProfileName));
        return user.IsOnline ? face.Holding(Icon("mark-online", size * .34f).At(1, 0, 2, -2)) : face;
    }

    /// <summary>A term around a name. The name is a label of its own: in another script it would turn the whole sentence round.</summary>
    public static Component Sentence(string term, string name, Func<Label, Label> look)
    {
        Label? Piece(string words) => words.Trim() == "" ? null : look(ExternalText(words.Trim()));
        string[] around = term.Split("{0}", 2);
        return Row(8, Piece(around[0]), Piece(ClanWords.Name(name)), Piece(around[^1]));
    }

    /// <summary>A number behind its sign, on a pale capsule.</summary>
    public static Component Cell(Sprite mark, Label value, float width) =>
        Row(6, mark, value.Sized(36).OneLine().Grow()).Pad(12, 0, 14, 0).Size(width, 60).On(Theme.SoftInk.WithAlpha(30), 30);

    public static Component JoiningGift() => Row(12,
        Caption(LocalizationTerms.Clan.Intro.Gift).Sized(30).OneLine(), Icon("coin", 56), Text(Digits(ClanConfig.Teams.RewardCoins())).Sized(42)).Inset();

    /// <summary>What teams are good for, in three pictures.</summary>
    public static Component[] Steps(float width) =>
    [
        .. from step in ((string Picture, string Words)[])
           [("tab-team", LocalizationTerms.Clan.About.Step1), ("heart", LocalizationTerms.Clan.About.Step2), ("mark-help", LocalizationTerms.Clan.About.Step3)]
           select Row(32, Icon(step.Picture, 130), Speech(step.Words).Sized(40).To(Side.Start).Grow()).Inset().Size(width, 190),
    ];
}
