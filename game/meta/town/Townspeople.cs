/*
 * Places the figures of the garden on creation and keeps them in one list, from which a cheer
 * picks the nearest. A tap and a cheer both end in the same one-time gesture, after which the
 * figure returns to the loop it was in. The ducks are not in the list, so they never cheer.
 */
using System.Numerics;
using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>Who is in the garden today. Tapped, they look up and greet.</summary>
sealed class Townspeople : Component
{
    const float Size = .27f, CatSize = .2f;

    readonly List<Puppet> people = [];

    protected override void Created()
    {
        Greeting(Stand("toranj", new(-1.7f, 3.9f), "idle"), "acknowledgement", AudioLibrary.BUTTON_NORMAL);
        Greeting(Stand("agha-joon", new(-1.7f, 6.4f), "work"), "surprised", AudioLibrary.BUTTON_NORMAL);
        Stand("uncle-pinwheel", new(8.6f, -2.2f), "work");
        Greeting(Stand("nana-golab", new(6.5f, 3.9f), "talk", isMirrored: true), "happy", AudioLibrary.BUTTON_NORMAL);
        var cat = Stand("cat-walking", new(.72f, 3f), "idle", size: CatSize);
        cat.Object.Add(new Walk(cat, new(.72f, 2.8f), new(.72f, 9.5f), tilesASecond: .42f));
        Greeting(cat, "happy", AudioLibrary.CAT_MEOW);
        new SceneObject("ducks", Object).Add(new DuckFamily());
    }

    Puppet Stand(string name, Vector2 place, string doing, float size = Size, bool isMirrored = false)
    {
        var person = new SceneObject(name, Object) { Scale = new(isMirrored ? -size : size, size, 1) };
        Town.Stand(person, place);
        var puppet = person.Add(new Puppet(name));
        puppet.Play(doing);
        people.Add(puppet);
        return puppet;
    }

    static void Greeting(Puppet person, string greeting, AudioLibrary sound)
    {
        var area = person.Object.Add<TapArea>();
        area.Size = person.Size * new Vector2(.6f, .85f);
        // With .85 of the height around -.42, the area runs from -.845 to .005 of it, so it ends
        // almost exactly at the figure's origin.
        area.Middle = new(0, -person.Size.Y * .42f);
        area.Tapped += () =>
        {
            PlindoAudio.Play(sound);
            PlayOnce(person, greeting);
        };
    }

    /// <summary>And back to work. Whoever is still greeting goes on with that.</summary>
    static void PlayOnce(Puppet person, string what)
    {
        // Only a looping animation is interrupted, so repeated taps can't queue a greeting as the
        // work to return to.
        if (person.Now() is not { Loops: true } work) return;
        person.Play(what, loop: false);
        person.Queue(work.Name);
    }

    /// <summary>Whoever stands nearest is glad about what has been restored.</summary>
    public void Cheer(Vector2 tile)
    {
        var place = Town.ToWorld(tile.X, tile.Y);
        // Measured from where each figure is now, as the cat walks. Needs the list that Created
        // fills.
        PlayOnce(people.MinBy(p => Vector3.DistanceSquared(p.Object.Position, place))!, "happy");
    }
}
