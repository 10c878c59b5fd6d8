namespace Wemble.Ui;

/// <summary>Bright while its page is shown.</summary>
public sealed class PageDot(Sprite dot, int page, Func<int> shown) : Component
{
    protected override void LateFrame() => dot.Picture = Run.Get<Pictures>().Of(shown() == page ? "page-dot-on" : "page-dot");
}
