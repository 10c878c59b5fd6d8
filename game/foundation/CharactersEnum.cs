namespace Wemble.Foundation;

/// <summary>
/// The story's codes for who speaks and walks. SAVE: names and numbers stand in players' saves.
/// Who wears which code today is written in <c>content/story/cast.txt</c>.
/// </summary>
public enum CharactersEnum
{
    None = 0, Zozo = 10, NaneBozorg = 20, Peyman = 30, Daei = 40, Ali = 50, Cat = 60, Taxi = 70, Car = 80,
    Yalda = 90, DokhtarDaei = 100, Karshenas = 110, Mashalah = 120, MissCat = 130, Mummy = 140, Bahman = 150, GrandmaWedding = 160,
    MashalahWedding = 170, RobotGolBaghali = 180, RobotGolAfarin = 190, Atabak = 200, Gardener = 210, Dog = 220, Parham = 230, Niyazi = 240,
}
