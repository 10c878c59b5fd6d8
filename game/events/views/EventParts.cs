using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Parts that the events' screens share.</summary>
static class EventParts
{
    /// <summary>Pins a part by its middle, x to the right in both languages: for what belongs to a drawing, which never turns round.</summary>
    public static T FromMiddle<T>(this T part, float x, float y) where T : Component => part.At(.5f, .5f, Run.Current.Get<Reading>().RightToLeft ? -x : x, y);

    /// <summary>An icon's tap: the dialog comes when it is its turn.</summary>
    public static void Request(string path) => MainContainer.PopupManager.RequestDialog<BasePopup>(path);
}
