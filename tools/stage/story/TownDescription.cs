using System.Globalization;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>Describes the town in words, with a line for each element, so that two towns can be compared.</summary>
static class TownDescription
{
    static MapServices Map => MapServices.Current;

    /// <param name="withLateChanges">
    /// Whether to include what may still change some frames after a task: the direction in which characters look, and the
    /// <see cref="DependentElements"/>.
    /// </param>
    public static List<string> Now(bool withLateChanges = true)
    {
        var elements = Map.World.All.Select(entity => entity.Name).Where(IsSetByStory).Except(withLateChanges ? [] : DependentElements);
        var lines = elements.Order().Select(element => DescribeElement(element, withDirection: withLateChanges));
        return [$"map {Map.Activation.GetCurrentActiveMap()}", .. lines];
    }

    /// <summary>The elements that appear depending on the look of another element, such as the ducks.</summary>
    static IEnumerable<string> DependentElements =>
        Map.Config<StrongEntityRepository>().strongEntityConfigs.SelectMany(row => row.weakEntityElement, (_, weak) => weak.weakEntity);

    /// <summary>
    /// Whether the story alone decides the element's state. It doesn't for animals, which walk about at random, or for the simple picture
    /// of an area, which disappears as soon as the area has loaded.
    /// </summary>
    static bool IsSetByStory(string element) =>
        !Map.Config<WonderingAnimationRepository>().Contains(element) && !Map.Config<DecompositionRepository>().Contains(element);

    static string DescribeElement(string element, bool withDirection)
    {
        var entity = Map.World[element];
        bool isVisible = Map.World.Find<VisibilityComponent>(entity) == null || Map.Visibility.IsVisible(element);
        var variations = Map.Config<VariationRepository>();
        var looks = variations.Contains(element) ? variations.GetConfigFromFeatureRepository(element).variationElements : [];
        bool canBeOwned = Map.World.Find<ClaimComponent>(entity) != null;
        var ownedLooks = canBeOwned ? looks.Select(look => look.index).Where(index => Map.Claim.IsClaimed(element, index)) : [];
        string text = $"{element} {(isVisible ? "shown" : "hidden")} look {Map.Variation.GetCurrentVariationIndex(element)}"
            + $" owned [{string.Join(' ', ownedLooks)}]";
        if (!isVisible) return text;

        text += $" plays {Map.Animation.CurrentAnimation(element)?.ToLowerInvariant()}";
        bool canMove = Map.World.Find<MovementComponent>(entity) != null;
        if (!canMove) return text;

        var tile = MapSpace.ToTile(Map.Movement.GetEntityCurrentPosition(element));
        text += string.Create(CultureInfo.InvariantCulture, $" at {tile.X:0.0},{tile.Y:0.0}");
        if (!withDirection) return text;

        float direction = MathF.Round(Map.Rotation.GetCurrentRotation(element).Y) % 360;
        return text + string.Create(CultureInfo.InvariantCulture, $" facing {direction:0}");
    }

    /// <summary>
    /// Names everything that is still on the screen although it belongs to a scene. After the scene, the list must be empty.
    /// </summary>
    public static IEnumerable<string> SceneLeftovers()
    {
        var scenery = MetaContainer.Scenery!;
        if (scenery.Dialogue.IsShown) yield return "the panel";
        if (scenery.CloseUp.IsShown) yield return "a close-up";
        foreach (var entity in Map.World.All)
        {
            bool hasBubble = Map.World.Find<BubbleDialogComponent>(entity) is { Duration: > 0 };
            if (hasBubble) yield return $"the bubble of {entity.Name}";
        }
    }
}
