namespace Wemble.Tests;

/// <summary>A view whose contents a test passes as a function.</summary>
sealed class PlainView(Func<Component> build) : View
{
    protected override Component Build() => build();
}
