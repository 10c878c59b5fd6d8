using System.Text.RegularExpressions;
using Wemble.LocalServices;

namespace Wemble.Tests.LocalServices;

public class PageTests
{
    [Fact]
    public void PageEscapesItsTextsAndItsFormCanBeSentOnce()
    {
        using var server = new TestServer();
        var page = new Page(server.World, "en");
        string text = System.Text.Encoding.UTF8.GetString(page.Show("<i>",
            Html.Of($"<p>{"<script>"}</p>{page.Button(Html.Of($"Go"), "/go", [("id", "\"><b>")])}")).Body);
        Assert.DoesNotMatch("<i>|<script>|<b>", text);
        string once = Regex.Match(text, "name=\"once\" value=\"(\\w+)\"").Groups[1].Value;
        Assert.Equal([false, true, false], ((string?[])[null, once, once]).Select(value => server.World.Forms.TryToUse(value)).ToList());
    }
}
