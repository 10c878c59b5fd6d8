using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

sealed class ClanConfirmBoxPopup : MessagePopup
{
    public const string Path = "popups/clan-confirm";

    public string ErrorText { get; set; } = LocalizationTerms.Clan.Error.ErrorPopupText;

    protected override Component Build() =>
        Notice(LocalizationTerms.Clan.Title, Icon("mishap", 150), ErrorText, Button(LocalizationTerms.Clan.Tabs.Confirm, Close).AtLeast(300));
}
