namespace Wemble.Foundation;

/// <summary>
/// The characters of the story. SAVE: players' saves contain the names and the numbers. The names are older than the present cast:
/// <c>content/story/cast.txt</c> says which character has which name.
/// </summary>
public enum CharactersEnum
{
    None = 0, Zozo = 10, NaneBozorg = 20, Peyman = 30, Daei = 40, Ali = 50, Cat = 60, Taxi = 70, Car = 80,
    Yalda = 90, DokhtarDaei = 100, Karshenas = 110, Mashalah = 120, MissCat = 130, Mummy = 140, Bahman = 150, GrandmaWedding = 160,
    MashalahWedding = 170, RobotGolBaghali = 180, RobotGolAfarin = 190, Atabak = 200, Gardener = 210, Dog = 220, Parham = 230, Niyazi = 240,
}
