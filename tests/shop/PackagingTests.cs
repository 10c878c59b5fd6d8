using Wemble.ContentBuilder;
using Wemble.Stage;

namespace Wemble.Tests.Shop;

public sealed class PackagingTests : InFolder
{
    [Fact]
    public void ManifestWithSpecialCharactersCanBeWrittenAndReadAgain()
    {
        var read = AndroidManifestParser.ParseAndroidManifest(Write("a.xml", """<m xmlns:a="urn:a"><app><!-- --><link a:to="x&amp;y=&quot;1&quot;"/></app></m>"""));
        string written = AndroidManifestParser.RegenerateAndroidManifest(read);
        Assert.Contains("\n    <link ", written, StringComparison.Ordinal);
        Assert.Equal("x&y=\"1\"", AndroidManifestParser.ParseAndroidManifest(Write("b.xml", written))
            .SearchNode(node => node.Name == "link")!.Attributes["a:to"]);
    }

    [Fact]
    public void PlaceholdersKeepTheirAddressesAndOtherBuildsAreNotChanged()
    {
        const string others = """release { manifestPlaceholders = [a: "9"] }""";
        var parser = new LauncherTemplateParser(Write("a", $$"""android { {{others}} defaultConfig{ manifestPlaceholders = [a: "https://x.invalid/?p=1,2$1", b : 2] } }"""));
        parser.GetManifestPlaceHolders()["c"] = "3";
        string written = parser.RegenerateLauncher();
        Assert.Equal("""[a: "https://x.invalid/?p=1,2$1", b: "2", c: "3"]""", LauncherTemplateParser.DictionaryToString(LauncherTemplateParser.ExtractManifestPlaceholders(written)));
        Assert.Contains(others, written, StringComparison.Ordinal);
    }

    /// <summary>The command "products" writes to the file that it is given. It must refuse a file that isn't a list of products.</summary>
    [Fact]
    public void ListOfProductsReplacesNoOtherKindOfFile()
    {
        string file = Write("build.gradle", "android { }");
        Assert.Throws<FormatException>(() => PackagingCommand.Run(new(["products", file])));
        Assert.Equal("android { }", File.ReadAllText(file));
    }

    [Theory]
    [InlineData("""[{"sku":"a","price":1},{"sku":"a","price":1}]""", null)]
    [InlineData("""[{"sku":"a","price":1},{"sku":"a","price":2}]""", "one price")]
    [InlineData("""{"sku":"a","price":1,"id":9,"is_bundle":true}""", "no picture")]
    [InlineData("""{"sku":"a","price":1,"shop_items":[{"type":120,"value":1}]}""", "can't give")]
    public void BuilderRefusesProductsThatCannotBeSold(string products, string? mistake)
    {
        Write("data/A/Sells.json", """[{"sku":"{sku}","price":"{price}","picture":"shop-bundle-{id}"}]""");
        Write("data/A/Goods.json", products);
        var context = new BuildContext(folder, Path.Combine(folder, ".built"));
        new ProductStep().Build(context);
        if (mistake == null) Assert.Empty(context.Mistakes);
        else Assert.Contains(mistake, Assert.Single(context.Mistakes), StringComparison.Ordinal);
    }
}
