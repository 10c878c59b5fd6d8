using System.Text.Json.Nodes;
using Tavrin.Base.Utility;
using Tavrin.Base.Utility.DataStructures;
using Tavrin.Base.Utility.Extensions;
using Tavrin.Base.Utility.Statics;
using Wemble.Foundation.Collections;

namespace Wemble.Tests.Foundation;

public class LibraryTests
{
    [Fact]
    public void ItemWithTheSmallestPriorityLeavesTheQueueFirst()
    {
        var queue = new Wemble.Foundation.Collections.PriorityQueue<int, string>();
        foreach (int i in new[] { 5, 1, 3, 4, 2, 6 }) queue.Enqueue(i, $"{i}");
        Assert.Equal("123456", string.Concat(Enumerable.Range(0, 6).Select(_ => queue.DequeueValue())));
        Assert.Equal("Priority queue is empty", Assert.Throws<InvalidOperationException>(() => queue.Peek()).Message);
    }

    [Fact]
    public void MapIsRebuiltAsFarAsItsListsMatch()
    {
        using var run = new Run();
        using var here = run.Enter();
        var map = new Map<string, int> { KeysList = ["a", "b"], ValuesList = [1] };
        map.RebuildDictionary();
        Assert.Equal(["a"], map.DictionaryData.Keys);
        Assert.Single(run.Log);
    }

    [Fact]
    public void AMapThatLosesAKeyKeepsTheValuesOfTheOthers()
    {
        var map = new Map<string, int>();
        map.Add("a", 1);
        map.Add("b", 2);
        map.Add("c", 1);
        map.Remove("c");
        map.RebuildDictionary();
        Assert.Equal([("a", 1), ("b", 2)], map.DictionaryData.Select(pair => (pair.Key, pair.Value)));
    }

    [Theory]
    [InlineData(0, -1, "")]
    [InlineData(1, 2, "0 3 3a")]
    [InlineData(2, 9, "0 1")]
    [InlineData(0, 0, "0 1 2 3 3a")]
    public void ChildrenAreRemovedFromAnIndexOn(int start, int count, string left)
    {
        using var run = new Run(new() { Strict = true });
        var parent = new SceneObject("parent", run.Root);
        for (int i = 0; i < 4; i++) new SceneObject($"{i}", parent);
        new SceneObject("3a", parent.Children[3]);
        Assert.Equal(left, string.Join(' ', parent.RemoveChildren(start, count).GetAllChildren().Select(o => o.Name)));
    }

    [Theory]
    [InlineData("Clan_*", "Clan_1,Clan_")]
    [InlineData("a?c", "abc")]
    [InlineData("a.c", "a.c")]
    public void WildcardsMatchWholeKeys(string pattern, string found)
    {
        var keys = "Clan_1,Clan_,MyClan_1,abc,ac,abbc,a.c".Split(',').ToDictionary(k => k, _ => 0);
        if (pattern == "a?c") keys.Remove("a.c");
        Assert.Equal(found.Split(','), keys.FindElementsByMatchingKeys(pattern).Keys);
        keys.RemoveElementsByMatchingKeys(pattern);
        Assert.Empty(keys.FindElementsByMatchingKeys(pattern));
    }

    [Theory]
    [InlineData(45, 20, 70, .5)]
    [InlineData(10, 20, 70, 0)]
    [InlineData(69, 70, 20, 0)]
    [InlineData(70, 70, 20, 1)]
    public void NormalizeReturnsZeroToOne(float value, float low, float high, float expected) =>
        Assert.Equal(expected, value.Normalize(low, high));

    [Theory]
    [InlineData(255, 16, "FF")]
    [InlineData(-5, 2, "-101")]
    [InlineData(0, 7, "0")]
    [InlineData(long.MinValue, 16, "-8000000000000000")]
    public void NumbersAreWrittenInAnyRadix(long number, int radix, string text) =>
        Assert.Equal(text, MathUtilities.DecimalToArbitrarySystem(number, radix));

    [Fact]
    public void SmallHelpersWork()
    {
        Assert.Equal([1, 1, 2], new[] { 1, 2, 1, 1, 3, 2 }.FindDuplicates());
        Assert.Equal((10, 3), (MathUtilities.GetBitMask(1, 3), MathUtilities.GetIndexesOfBitMask(10)[1]));
        Assert.Equal("Forbidden Action Error", "ForbiddenActionError".ToSplitCamelCase());
        Assert.Equal((3, 10), (0f.MoveTowards(10, 3), 9f.MoveTowards(10, 3)));
        var layer = new HostPhysicsLayer { LayerIndex = 4 };
        layer.LayerIndex = 0;
        Assert.Equal(16, layer.Mask);
    }

    [Fact]
    public void MissingMembersReturnTheDefaultValueAndAreLogged()
    {
        using var run = new Run();
        using var here = run.Enter();
        var node = JsonNode.Parse("""{"a":"7","b":1.5,"day":"soon"}""")!;
        Assert.Equal((7, 1.5f, 4), (node.GetInt("a", 0), node.GetFloat("b", 0), node.GetInt("none", 4)));
        Assert.Equal(default, node.GetDateTime("day", default));
        Assert.Equal(["none couldnt find!", "day it is not date format!"], run.Log);
    }

    [Theory]
    [InlineData(.79, "AllocatedPercentage:0.79")]
    [InlineData(.8, "AllocatedPercentage is above 0.8:0.8")]
    public void UsedMemoryIsLogged(double ratio, string line)
    {
        using var run = new Run();
        using var here = run.Enter();
        MemoryUtil.Report(ratio);
        Assert.Equal([line], run.Log);
    }
}
