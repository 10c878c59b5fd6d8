using Wemble.Ui;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    /// <summary>Covers the screen while one scene replaces another.</summary>
    public static LoadingCanvas LoadingCanvas { get => Shared<Main>.Get<LoadingCanvas>()!; set => Shared<Main>.Put(value); }
}
