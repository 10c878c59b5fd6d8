namespace Wemble.LocalServices;

/// <summary>A refusal that is shown as a page in the browser, in both languages.</summary>
sealed class PageRefusal(int status, string term) : Refusal(status, term)
{
    public override Reply ToReply(World world)
    {
        var page = new Page(world);
        return page.ShowBilingual("General/Utils/Error", Html.Of($"<p>{page.Bilingual(Message)}</p>"), Status);
    }
}
