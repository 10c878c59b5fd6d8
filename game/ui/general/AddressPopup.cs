using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Nothing on this machine opens the address: the player can take it elsewhere.</summary>
public sealed class AddressPopup : MessagePopup
{
    public const string Path = "popups/address";

    public string Address { get; set; } = "";

    /// <summary>A browser or mail program comes up.</summary>
    /// <param name="shown">What people call the address, when that is shorter.</param>
    public static void Open(string address, string? shown = null) =>
        Run.Current.Get<Device>().Open(address, () => Foundation.MainContainer.PopupManager.ShowDialog<AddressPopup>(Path).Address = shown ?? address);

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.General.Utils.Error, CloseSelf,
        Message(LocalizationTerms.Meta.Popup.Setting.CannotOpen),
        CopyLine(Address, Address, TextWidth),
        Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300).Named("go on"));
}
