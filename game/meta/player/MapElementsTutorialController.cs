using System.Numerics;
using Wemble.Map;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Shows a lesson of the story about one element of the map. Everything except the element is darkened until the player touches it.
/// </summary>
public sealed class MapElementsTutorialController : Component
{
    // The configured sizes are in pixels of the interface, for a camera whose size is 4.4 units. Half of the screen's height is then 4.4
    // units or 540 pixels.
    const float PixelsPerUnit = 540 / 4.4f;
    const double MinReadSeconds = .6;

    static readonly Vector2 defaultSize = new(320, 240);

    Spotlight? spotlight;

    static MapServices Map => MapServices.Current;

    protected override void Created() => MetaContainer.MapElementsTutorialController = this;

    public bool IsShowingTutorial() => spotlight.OrNullIfGone() != null;

    /// <summary>Shows the lesson as soon as the element's object exists, and ends when the player has touched it.</summary>
    public IEnumerator<Wait> Teach(string element, string text, bool hasArrow)
    {
        while (Map.Engine.ObjectOf(element) == null)
        {
            if (!IsOnShownMap(element)) yield break;  // the scene continues without the lesson
            yield return Wait.Frame;
        }
        Show(element, text, hasArrow);
        Map.CustomAction.AddListener(element, RemoveTutorial);
        try { yield return Wait.Until(() => !IsShowingTutorial() || !IsOnShownMap(element)); }
        finally
        {
            // This also runs if the scene stops this routine.
            RemoveTutorial();
            Map.CustomAction.RemoveListener(element, RemoveTutorial);
            if (hasArrow) Map.Arrow.RemoveArrow(element);
        }
    }

    static bool IsOnShownMap(string element) =>
        Map.Visibility.IsVisible(element) && Map.World.Get<ActivationComponent>(element).IsActive;

    void Show(string element, string text, bool hasArrow)
    {
        var sizes = Map.Config<MapElementsTutorialRepository>();
        var sizeInPixels = sizes.Contains(element) ? sizes.GetConfigFromFeatureRepository(element).size : defaultSize;
        var spotlightSize = sizeInPixels / PixelsPerUnit;

        // An element that reacts to touches gets the player's click itself. For any other element, the spotlight takes the click.
        var touchArea = Map.World.Get<EngineComponent>(element).GetComponent<HostEngineInputData>()?.touchSelectable;
        bool reactsToTouch = touchArea != null && Map.Config<EngineInteractableRepository>().Contains(element);

        var foot = Map.Engine.ObjectOf(element)!.WorldPosition;
        float heightBelowFoot = spotlightSize.Y / 4;  // the spotlight also shows some ground below the element's foot
        var middle = foot + MapSpace.CameraUp * (spotlightSize.Y / 2 - heightBelowFoot);
        spotlight = Spotlight.Show(this, text)
            .Light(() => middle, spotlightSize)
            .SetClickMode(reactsToTouch ? SpotlightClick.GoesToTarget : SpotlightClick.ClosesOnTarget);
        spotlight.IgnoreClicksSeconds = MinReadSeconds;
        if (hasArrow) Map.Arrow.DisplayArrow(element);
    }

    public void RemoveTutorial() => spotlight.OrNullIfGone()?.Close();
}
