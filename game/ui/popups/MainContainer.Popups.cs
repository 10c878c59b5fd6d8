using Wemble.Ui;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    /// <summary>The popup manager of the scene that was started last.</summary>
    public static PopupManager PopupManager { get => Shared<Main>.Get<PopupManager>()!; set => Shared<Main>.Put(value); }
}
