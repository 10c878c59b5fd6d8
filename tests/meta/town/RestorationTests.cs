using Wemble.Host;
using Wemble.Meta;

namespace Wemble.Tests.Meta;

public class RestorationTests
{
    /// <summary>In pixels from the fountain. A house shows its roof from farther down.</summary>
    static bool IsInSight(TownElement element)
    {
        var place = Town.ToPixels(element.X, element.Y);
        return Math.Abs(place.X) < 1030 && place.Y is > -560 and < 750;
    }

    [Fact]
    public void EveryStarChangesSomethingInSightUntilTheWholeTownIsAwake()
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        var plan = run.Get<Assets>().Load<TownPlan>("data/town")!;
        var restoration = new Restoration(plan);
        HashSet<TownElement> SeenAfter(int stars) => [.. plan.Elements.Where(e => IsInSight(e) && restoration.IsShown(e, stars))];

        Assert.DoesNotContain(SeenAfter(0), e => e.State == TownState.Restored);
        for (int star = 1; star <= restoration.StarsForAll; star++)
            Assert.False(SeenAfter(star).SetEquals(SeenAfter(star - 1)), $"Star {star} changes nothing: its place in town.json is {restoration.PlaceOfStar(star)}.");
        Assert.DoesNotContain(SeenAfter(restoration.StarsForAll), e => e.State == TownState.Ruined);
    }
}
