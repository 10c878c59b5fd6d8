using System.Numerics;
using Wemble.Map;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>A scene's lesson about one thing in the town: all is dark but the thing, until the player has touched it.</summary>
public sealed class MapElementsTutorialController : Component
{
    // Rows count in the interface's pixels, as the thing is seen from this camera size.
    const float PixelsPerUnit = 540 / 4.4f;
    const double TimeToRead = .6;

    static readonly Vector2 usualSize = new(320, 240);

    Spotlight? lesson;

    static MapServices Map => MapServices.Current;

    protected override void Created() => MetaContainer.MapElementsTutorialController = this;

    public bool IsShowingTutorial() => lesson.Living() != null;

    /// <summary>Waits for the element's object, and ends at the touch. Stopping the routine removes the lesson.</summary>
    public IEnumerator<Wait> Teach(string element, string words, bool hasArrow)
    {
        while (Map.Engine.ObjectOf(element) == null)
        {
            if (!IsHere(element)) yield break;
            yield return Wait.Frame;
        }
        Show(element, words, hasArrow);
        Map.CustomAction.AddListener(element, RemoveTutorial);
        try { yield return Wait.Until(() => !IsShowingTutorial() || !IsHere(element)); }
        finally
        {
            RemoveTutorial();
            Map.CustomAction.RemoveListener(element, RemoveTutorial);
            if (hasArrow) Map.Arrow.RemoveArrow(element);
        }
    }

    /// <summary>False for an element that is hidden or on the other map. The player can't touch it, so the scene goes on without the lesson.</summary>
    static bool IsHere(string element) => Map.Visibility.IsVisible(element) && Map.World.Get<ActivationComponent>(element).IsActive;

    void Show(string element, string words, bool hasArrow)
    {
        var rows = Map.Config<MapElementsTutorialRepository>();
        var size = (rows.Contains(element) ? rows.GetConfigFromFeatureRepository(element).size : usualSize) / PixelsPerUnit;
        var touched = Map.World.Get<EngineComponent>(element).GetComponent<HostEngineInputData>()?.touchSelectable;
        bool answers = touched != null && Map.Config<EngineInteractableRepository>().Contains(element);
        var middle = Map.Engine.ObjectOf(element)!.WorldPosition + MapSpace.Up * size.Y / 4;
        lesson = Spotlight.Show(this, words).Light(() => middle, size).Until(answers ? ClickCounts.Through : ClickCounts.InHole);
        lesson.DeafSeconds = TimeToRead;
        if (hasArrow) Map.Arrow.DisplayArrow(element);
    }

    public void RemoveTutorial() => lesson.Living()?.Close();
}
