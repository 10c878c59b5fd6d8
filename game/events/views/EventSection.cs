using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The small panel of an event, which stands beside the pre-level panel.</summary>
abstract class EventSection(LevelStartPanelManager panel) : View
{
    const float Width = 390, Height = 610, PlaqueAbove = 38;

    protected LevelStartPanelManager StartPanel => panel;

    /// <summary>Null inside a level: lessons are only shown on the map, not when the panel opens after a lost level.</summary>
    protected static MapLessons? Lessons => CoreContainer.LevelManager == null ? Run.Current.Get<MapLessons>() : null;

    /// <param name="info">Called when the player taps the info button.</param>
    /// <param name="countdown">Shows the time left. Null if the event has no end.</param>
    protected static Component Section(string title, Action info, Label? countdown, params ReadOnlySpan<Component?> parts) => Layers(Layers(
        Layers(Column(Theme.Inner, parts)).Pad(24, 56, 24, 50).On("panel").Size(Width, Height),
        Plaque(Look.Normal, title, height: 82).Wide(Width - 44).At(.5f, 0, 0, -PlaqueAbove),
        countdown == null ? null : ClockStrip(countdown).At(.5f, 1, -20, 22),
        InfoButton(info).At(1, 1, 14, 16))).Pad(0, PlaqueAbove);

    /// <summary>Shows a lesson that points at this section. The player can't close the pre-level panel meanwhile.</summary>
    /// <param name="showLesson">Called with this section, and the callback to call when the lesson is over.</param>
    protected void Teach(Action<Component, Action> showLesson, Action? onFinished = null)
    {
        panel.IsFromTutorial = true;  // the player can't close a panel that belongs to a tutorial
        showLesson(this, () =>
        {
            panel.IsFromTutorial = false;
            onFinished?.Invoke();
        });
    }
}
