namespace Wemble.Tests;

/// <summary>A view that shows what a test puts together.</summary>
sealed class PlainView(Func<Component> build) : View
{
    protected override Component Build() => build();
}
