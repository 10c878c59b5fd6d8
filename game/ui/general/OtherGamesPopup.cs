using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Lists other games of the same makers. A tap on a game opens its web page.</summary>
public sealed class OtherGamesPopup : BasePopup
{
    public const string Path = "popups/other-games";

    protected override bool HidesUnderOtherDialogs => true;
    protected override bool ClosesSilently => true;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.OtherGame.Title, CloseSelf,
        Column(Theme.Gap, Each(OtherGamesDataRepository.Current.OtherGamesInfos, OtherGameButton)));

    static Component OtherGameButton(OtherGamesInfo game) =>
        Button(Row(Theme.Gap, Icon(game.IconImage, 90), Text(game.Name).Sized(46)), () => AddressPopup.Open(game.Url), ButtonLook.Secondary)
            .Size(640, 140);
}

/// <summary>
/// The list of other games, from <c>content/data/OtherGameConfig/</c>. If it is empty, the map has no button for this dialog.
/// </summary>
public sealed class OtherGamesDataRepository
{
    public required OtherGamesInfo[] OtherGamesInfos { get; set; }

    public static OtherGamesDataRepository Current =>
        LocalizationUtil.LoadConfigsBasedOnGameID<OtherGamesDataRepository>("OtherGameConfig/")[0];
}

public sealed record OtherGamesInfo(string IconImage, string Name, string Url);
