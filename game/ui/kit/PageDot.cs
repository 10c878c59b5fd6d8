namespace Wemble.Ui;

/// <summary>The dot of one page. It is bright while its page is shown.</summary>
public sealed class PageDot(Sprite dot, int page, Func<int> shownPage) : Component
{
    protected override void LateFrame() => dot.Picture = Run.Get<Pictures>().Of(shownPage() == page ? "page-dot-on" : "page-dot");
}
