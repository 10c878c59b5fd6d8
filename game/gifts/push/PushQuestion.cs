using System.Globalization;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Gifts;

/// <summary>
/// Asks the player whether to open the web page of a push message. The question contains the name of the website. It waits until no other
/// dialog is open on the map.
/// </summary>
sealed class PushQuestion : Component
{
    JsonHandler Handler => Run.Get<JsonHandler>();

    protected override void Started() => Handler.Start();

    protected override void Frame()
    {
        var message = Handler.Next;
        if (message == null) return;
        if (MetaContainer.MetaStateModel.IsMapFree) Ask(Handler, message);
    }

    static void Ask(JsonHandler handler, PushMessage message)
    {
        string website = JsonHandler.WebPageOf(message)!.IdnHost;
        string question = string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Meta.Popup.Push.Open, website);
        MainContainer.PopupManager.ShowDialog<YesNoPopup>(YesNoPopup.Path).SetConfig(
            question, whenYes: Open, whenNo: Remove, whenClosed: Remove, isYesButtonDangerous: false, YesNoMessageType.Info,
            yesText: LocalizationTerms.Meta.Popup.Push.Yes,
            noText: LocalizationTerms.General.Utils.Cancel,
            titleTextMessage: LocalizationTerms.Meta.Popup.Setting.News.Title);

        void Remove() => handler.Remove(message);

        void Open()
        {
            Remove();
            handler.OnMessageReceived(message);  // opens the web page
        }
    }
}
