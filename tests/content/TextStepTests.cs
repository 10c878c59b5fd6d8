using Wemble.ContentBuilder;

namespace Wemble.Tests.Content;

public sealed class TextStepTests : ContentTest
{
    [Theory]
    [InlineData("""{ "A/B": { "fa": "الف" } }""", ":1: error: 'A/B' has no English text")]
    [InlineData("{\n\"A/B\": { \"fa\": \"الف\", \"en\": \"a\" },\n\"A/B\": { \"fa\": \"ب\", \"en\": \"b\" } }",
        ": error: the term 'A/B' is there twice")]
    [InlineData("""{ "A/B": { "fa": "{0} سکه", "en": "coins" } }""", "other places to fill")]
    [InlineData("""{ "A/B": { "fa": "{0} از 7", "en": "{0} of 7" } }""", "Western digits")]
    [InlineData("{\n\"A/B\": { \"fa\": \"الف\", \"en\": \"a\", \"de\": \"x\" } }", "'de'")]
    [InlineData("""{ "A/Tea-Time": { "fa": "الف", "en": "a" } }""", "write 'Tea-Time' with letters")]
    [InlineData("{ \"A/B\": { \"fa\": \"الف\", \"en\": \"a\" },\n\"A/B/C\": { \"fa\": \"ب\", \"en\": \"b\" } }",
        ":2: error: the game can't name 'A/B/C'")]
    public void MistakesInTextsAreFound(string json, string message)
    {
        Write("texts/other.json", json);
        new TextStep().Build(Context);
        Assert.Contains(message, Assert.Single(Context.Mistakes));
    }
}
