using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>The base class of the teams' dialogs. When the player's team changes, all of these are closed, but no other dialogs.</summary>
public abstract class ClanPopup : BasePopup
{
    protected static ClanController Client => ClanController.Current;

    public static T Show<T>(string path) where T : BasePopup => MainContainer.PopupManager.ShowDialog<T>(path);

    public static void RemoveAll()
    {
        var popups = MainContainer.PopupManager;
        foreach (var dialog in popups.Object.FindAllBelow<ClanPopup>().ToArray()) popups.RemoveDialog(dialog);
    }

    /// <summary>Asks the player before something that can't be undone.</summary>
    public static void Ask(string title, string question, Action yes) =>
        Show<YesNoPopup>(YesNoPopup.Path).SetConfig(question, yes, null, null,
        isYesButtonDangerous: true, YesNoMessageType.Info, LocalizationTerms.Fixed.Answer.Yes, LocalizationTerms.Fixed.Answer.No, title);

    /// <summary>A panel as large as that of the main dialog, with a title instead of tabs.</summary>
    protected Component Sheet(string title, Component page) =>
        ClanParts.Sheet(page, Close).Holding(Plaque(Look.Normal, title, 116).At(.5f, 0, 0, -84));
}
