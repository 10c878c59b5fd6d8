using System.Numerics;

namespace Wemble.Host;

/// <summary>The size of what the game is drawn on, in pixels. The window sets it; tests and the stage do where there is none.</summary>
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
