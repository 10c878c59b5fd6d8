namespace Wemble.Foundation;

/// <summary>The kinds of things that the player can get as a reward. SAVE: don't change the numbers.</summary>
public enum RewardType
{
    None = 0, Coin = 10, Trowel = 20, Rake = 30, WaterPipe = 40, Rocket = 50, Bomb = 60, Pinwheel = 70,
    InfiniteHeart = 80, InfiniteRocket = 90, InfiniteBomb = 100, InfinitePinwheel = 110,
    ItemDecoration = 120, Star = 130, SeasonPassGoldenTicket = 140, CollectableCurrency = 150, Cosmetic = 160, GifCode = 170,
}
