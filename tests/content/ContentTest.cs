using Wemble.ContentBuilder;

namespace Wemble.Tests.Content;

/// <summary>The base of tests that write a small content folder of their own and run build steps on it.</summary>
public abstract class ContentTest : InFolder
{
    private protected BuildContext Context => field ??= new(folder, Path.Combine(folder, ".built"));
}
