using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>An event's small panel beside the one before a level.</summary>
abstract class EventSection(LevelStartPanelManager panel) : View
{
    const float Width = 390, Height = 610, PlaqueAbove = 38;

    protected LevelStartPanelManager StartPanel => panel;

    /// <summary>Lessons are given on the map only, not after a lost level.</summary>
    protected static MapLessons? Lessons => CoreContainer.LevelManager == null ? Run.Current.Get<MapLessons>() : null;

    /// <param name="countdown">Null: it has no end to tell.</param>
    protected static Component Section(string title, Action info, Label? countdown, params ReadOnlySpan<Component?> parts) => Layers(Layers(
        Layers(Column(Theme.Inner, parts)).Pad(24, 56, 24, 50).On("panel").Size(Width, Height),
        Plaque(Look.Normal, title, height: 82).Wide(Width - 44).At(.5f, 0, 0, -PlaqueAbove),
        countdown == null ? null : ClockStrip(countdown).At(.5f, 1, -20, 22),
        InfoButton(info).At(1, 1, 14, 16))).Pad(0, PlaqueAbove);

    /// <summary>The panel can't be closed while the lesson is shown.</summary>
    /// <param name="lesson">Shows it on this part, and calls back when it is over.</param>
    protected void Teach(Action<Component, Action> lesson, Action? then = null)
    {
        bool wasHeld = panel.IsFromTutorial;
        panel.IsFromTutorial = true;
        lesson(this, () =>
        {
            panel.IsFromTutorial = wasHeld;
            then?.Invoke();
        });
    }
}
