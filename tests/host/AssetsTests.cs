namespace Wemble.Tests.Host;

public sealed class AssetsTests : InFolder
{
    sealed class Prices
    {
        public int Heart { get; init; }
    }

    public AssetsTests()
    {
        Write("data/shop/b.json", """{"Heart":900}""");
        Write("data/shop/a.json", """{"Heart":100}""");
        Write("data/odd.json", """{"Hart":1}""");
    }

    Run NewRun() => new(new() { Content = folder });

    [Theory]
    [InlineData("data/shop/b")]
    [InlineData("data\\shop\\b.json")]
    [InlineData("/data/shop/b.json")]
    public void AnySpellingOfAPathFindsTheSameObjectOfTheRun(string path)
    {
        using Run run = NewRun(), other = NewRun();
        var prices = run.Get<Assets>().Load<Prices>("data/shop/b")!;
        Assert.Equal(900, prices.Heart);
        Assert.Same(prices, run.Get<Assets>().Load<Prices>(path));
        Assert.NotSame(prices, other.Get<Assets>().Load<Prices>(path));
    }

    [Fact]
    public void FilesOfAFolderAreLoadedInTheOrderOfTheirNames()
    {
        using var run = NewRun();
        Assert.Equal([100, 900], run.Get<Assets>().LoadAll<Prices>("data/shop").Select(p => p.Heart));
    }

    [Fact]
    public void MissingFileIsNullAndMisspeltMemberThrows()
    {
        using var run = NewRun();
        Assert.Null(run.Get<Assets>().Load<Prices>("data/shop/c"));
        Assert.Throws<InvalidDataException>(() => run.Get<Assets>().Load<Prices>("data/odd"));
    }
}
