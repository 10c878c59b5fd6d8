namespace Wemble.Foundation;

/// <summary>Where a film is offered. SAVE: the numbers.</summary>
public enum VideoAdType
{
    Heart = 0, LuckyWheel = 1, Task = 2, DoubleCoin = 3, Tv = 4, ExtraMove = 5, LevelStart = 6, PowerUp = 7, LuckyClaw = 8,
}
