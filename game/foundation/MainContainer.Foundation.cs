namespace Wemble.Foundation;

public static partial class MainContainer
{
    public static SpriteContainer SpriteContainer => Run.Current.Get<SpriteContainer>();

    public static MethodTimeScheduler? MethodTimeScheduler => Shared<Main>.Get<MethodTimeScheduler>();

    public static bool InjectMethodTimeScheduler(MethodTimeScheduler scheduler) => Shared<Main>.TryPut(scheduler);
}
