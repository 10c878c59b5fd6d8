using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Shown when no program on this computer can open a web or mail address. The player can copy the address here.</summary>
public sealed class AddressPopup : MessagePopup
{
    public const string Path = "popups/address";

    public string Address { get; set; } = "";

    /// <summary>Opens an address in the browser or the mail program. If that fails, this dialog shows it.</summary>
    /// <param name="shownAddress">A shorter form of the address for the dialog.</param>
    public static void Open(string address, string? shownAddress = null)
    {
        Run.Current.Get<Device>().Open(address, ShowAddress);

        void ShowAddress() => MainContainer.PopupManager.ShowDialog<AddressPopup>(Path).Address = shownAddress ?? address;
    }

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.General.Utils.Error, CloseSelf,
        Message(LocalizationTerms.Meta.Popup.Setting.CannotOpen),
        CopyLine(Address, Address, TextWidth),
        Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300).Named("go on"));
}
