using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Small helpers for the dialogs and icons of the events.</summary>
static class EventParts
{
    /// <summary>
    /// Places a part relative to the middle of its parent. A positive x is always to the right. Other parts are mirrored in Persian, but
    /// this one must stay in its place on a picture, and pictures aren't mirrored.
    /// </summary>
    public static T FromMiddle<T>(this T part, float x, float y) where T : Component =>
        part.At(.5f, .5f, Run.Current.Get<Reading>().Unmirrored(x), y);

    /// <summary>Called when the player taps an event's icon. The dialog opens as soon as no other dialog is in the way.</summary>
    public static void RequestDialog(string path) => MainContainer.PopupManager.RequestDialog<BasePopup>(path);
}
