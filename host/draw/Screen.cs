using System.Numerics;

namespace Wemble.Host;

/// <summary>
/// The size of the area on which the game is drawn, in pixels. The window sets it. Without a window, tests and tools can choose any size.
/// </summary>
public sealed class Screen
{
    public Vector2 Size { get; private set; } = new(1920, 1080);
    public event Action Changed = () => { };

    public void Resize(Vector2 size)
    {
        size = Vector2.Max(size, Vector2.One);
        if (size == Size) return;
        Size = size;
        Changed();
    }
}
