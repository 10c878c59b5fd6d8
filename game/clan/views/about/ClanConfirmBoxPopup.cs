using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>Tells about an error. The game doesn't open it: <see cref="ClanErrorUtilities"/> uses the general error dialog.</summary>
sealed class ClanConfirmBoxPopup : MessagePopup
{
    public const string Path = "popups/clan-confirm";

    public string ErrorText { get; set; } = LocalizationTerms.Clan.Error.ErrorPopupText;

    protected override Component Build() => ErrorPanel(Message(ErrorText), Close, CloseSelf, button: LocalizationTerms.Clan.Tabs.Confirm);
}
