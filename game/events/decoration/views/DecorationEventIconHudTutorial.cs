using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>The lesson that points at the fair's icon after the opening scene. It ends when the player taps the icon.</summary>
sealed class DecorationEventIconHudTutorial : Component
{
    /// <summary>How long the map's icons need to appear again after the opening scene.</summary>
    const double SecondsUntilIconsAreBack = .6;

    protected override void Enabled() => Begin(PointAtIcon());

    IEnumerator<Wait> PointAtIcon()
    {
        // No dialog opens by itself until this lesson is over.
        using (MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this))
        {
            yield return Wait.Seconds(SecondsUntilIconsAreBack);  // they were hidden during the opening scene
            yield return Wait.Until(() => !MainContainer.PopupManager.IsAnyDialogActive()
                && !MetaContainer.MetaStateModel.IsMetaRunningTask
                && Spotlight.Shown == null);
            var tutorial = MetaContainer.MetaHudTutorialModel!;
            tutorial.SetTutorial(hasBubble: true, "fair-dragon", LocalizationTerms.Fixed.DecorationEvent.SeeDragon);
            var icon = Object.FindAllBelow<MapIcon>().FirstOrDefault(icon => icon.Object.Name == FairParts.IconName);

            // This is the spotlight that SetTutorial has opened.
            Spotlight.Shown!.Light(() => icon).SetClickMode(SpotlightClick.ClosesOnTarget, clicked: () =>
            {
                tutorial.ClearTutorial();
                DecorationEventMainPopup.Show();
            });
            yield return Wait.Until(() => !tutorial.ShownTutorial);
        }
        Remove();
    }
}
