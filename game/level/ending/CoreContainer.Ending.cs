namespace Wemble.Level;

public static partial class CoreContainer
{
    public static LevelExit? LevelExit { get => Shared<Core>.Get<LevelExit>(); set => Shared<Core>.Put(value); }
    public static LevelLoss? LevelLoss { get => Shared<Core>.Get<LevelLoss>(); set => Shared<Core>.Put(value); }
}
