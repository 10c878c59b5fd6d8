using Wemble.Map;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Events;

/// <summary>Keeps the one billboard standing that event, pack and map call for, in whatever order they come.</summary>
sealed class BillBoardView(BillBoardContainer billboard) : Component
{
    BillBoardAsset? shown;
    SceneObject? board;

    protected override void Frame()
    {
        var map = MapServices.Current;
        if (MetaContainer.MetaGameController is not { IsMapInitialized: true } || map.Stage.Root is not { } ground) return;
        var wanted = billboard.OnMap(map.Activation.GetCurrentActiveMap());
        if (ReferenceEquals(wanted, shown)) return;
        board?.Destroy();
        (shown, board) = (wanted, wanted == null ? null : PutUp(wanted, ground));
    }

    SceneObject PutUp(BillBoardAsset asset, SceneObject ground)
    {
        var place = new SceneObject("billboard", ground);
        var figure = new ThingFigure(place, new() { File = asset.picture, Place = new(asset.x, asset.y, 0), Scale = asset.scale, Depth = asset.depth });
        figure.AddTapArea().Tapped += () => Tapped(figure);
        return place;
    }

    void Tapped(ThingFigure figure)
    {
        if (MetaContainer.MetaStateModel.IsMetaRunningTask) return;
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        figure.Item.StopMotion(complete: true);
        figure.Item.Punch(new(.14f, .2f, 0), .6, swings: 3);
        billboard.OpenUrl();
    }
}
