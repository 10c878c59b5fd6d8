using System.Globalization;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Stage;

/// <summary>The town in words, one line an element, so that two towns can be compared.</summary>
static class TownSight
{
    static MapServices Map => MapServices.Current;

    /// <param name="withFollowers">Also what shows by another thing's look, such as the ducks: it follows a physics step later.</param>
    public static List<string> Now(bool withFollowers = true) =>
    [
        $"map {Map.Activation.GetCurrentActiveMap()}",
        .. Map.World.All.Select(entity => entity.Name).Where(IsTheStorys).Except(withFollowers ? [] : Followers).Order().Select(Describe),
    ];

    static IEnumerable<string> Followers =>
        Map.Config<StrongEntityRepository>().strongEntityConfigs.SelectMany(row => row.weakEntityElement, (_, weak) => weak.weakEntity);

    /// <summary>Animals take their places by chance, and an area's stand-in goes whenever the area has been loaded.</summary>
    static bool IsTheStorys(string element) =>
        !Map.Config<WonderingAnimationRepository>().Contains(element) && !Map.Config<DecompositionRepository>().Contains(element);

    static string Describe(string element)
    {
        var entity = Map.World[element];
        bool shows = Map.World.Find<VisibilityComponent>(entity) == null || Map.Visibility.IsVisible(element);
        var looks = Map.Config<VariationRepository>().Contains(element) ? Map.Config<VariationRepository>().GetConfigFromFeatureRepository(element).variationElements : [];
        var owned = Map.World.Find<ClaimComponent>(entity) == null ? [] : looks.Select(look => look.index).Where(look => Map.Claim.IsClaimed(element, look));
        string words = $"{element} {(shows ? "shown" : "hidden")} look {Map.Variation.GetCurrentVariationIndex(element)} owned [{string.Join(' ', owned)}]";
        if (!shows) return words;
        words += $" plays {Map.Animation.CurrentAnimation(element)?.ToLowerInvariant()}";
        if (Map.World.Find<MovementComponent>(entity) == null) return words;
        var tile = MapSpace.ToTile(Map.Movement.GetEntityCurrentPosition(element));
        return string.Create(CultureInfo.InvariantCulture, $"{words} at {tile.X:0.0},{tile.Y:0.0} facing {MathF.Round(Map.Rotation.GetCurrentRotation(element).Y) % 360:0}");
    }

    /// <summary>What only a scene may show.</summary>
    public static IEnumerable<string> LeftOvers()
    {
        var scenery = MetaContainer.Scenery!;
        if (scenery.Dialogue.IsShown) yield return "the panel";
        if (scenery.CloseUp.IsShown) yield return "a close-up";
        foreach (var entity in Map.World.All)
            if (Map.World.Find<BubbleDialogComponent>(entity) is { Duration: > 0 }) yield return $"the bubble of {entity.Name}";
    }
}
