namespace Wemble.LocalServices;

/// <summary>A refusal that a person reads in the browser, in both languages.</summary>
sealed class PageRefusal(int status, string term) : Refusal(status, term)
{
    public override Reply ToReply(World world) => new Page(world).Show(
        world.Content.Term("General/Utils/Error"),
        Html.Of($"""<p>{world.Content.Term(Message)}</p><p dir="ltr">{world.Content.Term(Message, "en")}</p>"""), Status);
}
