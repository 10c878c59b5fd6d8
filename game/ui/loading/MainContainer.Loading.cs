using Wemble.Ui;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    /// <summary>Covers the way from scene to scene.</summary>
    public static LoadingCanvas LoadingCanvas { get => Shared<Main>.Get<LoadingCanvas>()!; set => Shared<Main>.Put(value); }
}
