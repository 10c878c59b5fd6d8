namespace Wemble.Foundation;

/// <summary>The places where the game offers a rewarded video. SAVE: don't change the numbers.</summary>
public enum VideoAdType
{
    Heart = 0, LuckyWheel = 1, Task = 2, DoubleCoin = 3, Tv = 4, ExtraMove = 5, LevelStart = 6, PowerUp = 7, LuckyClaw = 8,
}
