using System.Globalization;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Gifts;

/// <summary>No page opens by itself: when the map is free, the player is asked, and told whose page it is.</summary>
sealed class PushQuestion : Component
{
    JsonHandler Handler => Run.Get<JsonHandler>();

    protected override void Started() => Handler.Start();

    protected override void Frame()
    {
        if (Handler.Next is { } message && MetaContainer.MetaStateModel.IsMapFree) Ask(Handler, message);
    }

    static void Ask(JsonHandler handler, PushMessage message)
    {
        string question = string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Meta.Popup.Push.Open, JsonHandler.AddressOf(message)!.IdnHost);
        MainContainer.PopupManager.ShowDialog<YesNoPopup>(YesNoPopup.Path).SetConfig(question, Open, Forget, Forget,
            isYesButtonDangerous: false, YesNoMessageType.Info, LocalizationTerms.Meta.Popup.Push.Yes, LocalizationTerms.General.Utils.Cancel,
            LocalizationTerms.Meta.Popup.Setting.News.Title);

        void Forget() => handler.CrossOff(message);

        void Open()
        {
            Forget();
            handler.OnMessageReceived(message);
        }
    }
}
