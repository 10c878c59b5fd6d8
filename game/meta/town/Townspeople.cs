using System.Numerics;
using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>Who is in the garden today. Tapped, they look up and greet.</summary>
static class Townspeople
{
    const float Size = .27f, CatSize = .2f;

    public static void Settle(SceneObject town)
    {
        Greeting(Stand(town, "toranj", new(-1.7f, 3.9f), "idle"), "acknowledgement", AudioLibrary.BUTTON_NORMAL);
        Greeting(Stand(town, "agha-joon", new(-1.7f, 6.4f), "work"), "surprised", AudioLibrary.BUTTON_NORMAL);
        Stand(town, "uncle-pinwheel", new(-6.9f, 3.3f), "work");
        Greeting(Stand(town, "nana-golab", new(6.5f, 3.9f), "talk", isMirrored: true), "happy", AudioLibrary.BUTTON_NORMAL);
        var cat = Stand(town, "cat-walking", new(.72f, 3f), "idle", size: CatSize);
        cat.Object.Add(new Walk(cat, new(.72f, 2.8f), new(.72f, 9.5f), tilesASecond: .42f));
        Greeting(cat, "happy", AudioLibrary.CAT_MEOW);
        new SceneObject("ducks", town).Add(new DuckFamily());
    }

    static Puppet Stand(SceneObject town, string name, Vector2 place, string doing, float size = Size, bool isMirrored = false)
    {
        var person = new SceneObject(name, town) { Scale = new(isMirrored ? -size : size, size, 1) };
        Town.Stand(person, place);
        var puppet = person.Add(new Puppet(name));
        puppet.Play(doing);
        return puppet;
    }

    static void Greeting(Puppet person, string greeting, AudioLibrary sound)
    {
        var area = person.Object.Add<TapArea>();
        area.Size = person.Size * new Vector2(.6f, .85f);
        area.Middle = new(0, -person.Size.Y * .42f);
        area.Tapped += () =>
        {
            string? before = person.Now()?.Name;
            PlindoAudio.Play(sound);
            person.Play(greeting, loop: false);
            if (before != null && before != greeting) person.Queue(before);
        };
    }
}
