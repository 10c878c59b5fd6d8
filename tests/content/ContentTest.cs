using Wemble.ContentBuilder;

namespace Wemble.Tests.Content;

/// <summary>A content folder of its own, and the workshop that builds it.</summary>
public abstract class ContentTest : InFolder
{
    private protected BuildContext Context => field ??= new(folder, Path.Combine(folder, ".built"));
}
