using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>A dialog of the teams. When the player's team changes they all go, and no other dialog with them.</summary>
public abstract class ClanPopup : BasePopup
{
    protected static ClanController Client => ClanController.Current;

    public static T Show<T>(string path) where T : BasePopup => MainContainer.PopupManager.ShowDialog<T>(path);

    public static void RemoveAll()
    {
        var popups = MainContainer.PopupManager;
        foreach (var dialog in popups.Object.FindAllBelow<ClanPopup>().ToArray()) popups.RemoveDialog(dialog);
    }

    /// <summary>Before something that can't be taken back.</summary>
    public static void Ask(string title, string question, Action yes) => Show<YesNoPopup>(YesNoPopup.Path).SetConfig(question, yes, null, null,
        isYesButtonDangerous: true, YesNoMessageType.Info, LocalizationTerms.Fixed.Answer.Yes, LocalizationTerms.Fixed.Answer.No, title);

    /// <summary>As large as the main dialog, with a title in place of its tabs.</summary>
    protected Component Sheet(string title, Component page) => ClanParts.Sheet(page, Close).Holding(Plaque(Look.Normal, title, 116).At(.5f, 0, 0, -84));
}
