using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>Tells the player that the season is over.</summary>
public sealed class SeasonPassNoticePopup : BasePopup
{
    public const string Path = "popups/season-pass-notice";

    /// <summary>
    /// Waits until the scenes have brought the season's last guests into the garden, and then opens the dialog. The map opens no other
    /// dialogs by itself before this one is closed.
    /// </summary>
    public static void ShowAfterTheScenes(Component map) => map.Begin(WaitAndShow(map));

    static IEnumerator<Wait> WaitAndShow(Component map)
    {
        var state = MetaContainer.MetaStateModel;

        // Until the player has closed the notice, the map opens no other dialogs by itself.
        using (state.PopupWrapperLockers.Hold(map))
        {
            yield return Wait.Until(() => !state.IsMetaCurrentlyBusyWithStartUpTasks()
                && MetaContainer.MetaGameController!.IsMapSeen
                && !MainContainer.PopupManager.IsAnyDialogActive());
            var notice = MainContainer.PopupManager.ShowDialog<SeasonPassNoticePopup>(Path);
            yield return Wait.Until(() => notice.IsGone);
        }
    }

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Notification.SeasonPass.Title, CloseSelf,
        Row(Theme.Gap, Icon("pass-chest-tile", 170), Icon("pass-medal", 190), Icon("pass-chest-rose", 170)).Inset(),
        Speech(Words.Over),
        Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300).Named("go on"));
}
