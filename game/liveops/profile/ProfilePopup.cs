using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.LiveOps;

/// <summary>The player's face and name. Both are stored as the server confirms them. Who opens it says in <c>OnClose</c> what follows.</summary>
public sealed class ProfilePopup : BasePopup
{
    public const string Path = "popups/profile";
    const int Columns = 8;
    const float FaceSize = 124, FaceGap = 16, GridHeight = 716, SideWidth = 400;

    readonly TournamentAvaterConfig faces = TournamentAvaterConfig.Current;
    string selected = TournamentAvaterConfig.OwnKey;
    readonly Dictionary<string, Component[]> marks = [];
    Sprite chosen = null!;
    bool isForced;

    protected override bool HidesUnderOtherDialogs => true;

    /// <summary>For the story: it can't be left without a name.</summary>
    public void SetForcedEnterName() => isForced = true;

    protected override void Started()
    {
        if (!GeneralSettingPref.IsUsernameSet()) ShowUsernamePopup();
    }

    protected override Component Build()
    {
        var grid = Grid(Columns, FaceGap, Each(faces.avatars.Where(avatar => avatar.ShouldShowToPlayer()), Choice)).Pad(16, 16);
        var side = Column(Theme.Gap,
            Layers(Icon("profile-medallion", 340), chosen = Icon(faces.Select(selected), 200)),
            Heading(LocalizationTerms.Meta.Popup.Profile.ProfileName),
            Row(Theme.Inner, NamePlate(), IconButton("icon-edit", ShowUsernamePopup).Named("rename")),
            Space(0, 10),
            Button(LocalizationTerms.General.Utils.Confirm, Confirm).Wide(SideWidth).Named("go on")).Wide(SideWidth);
        Mark();
        return Layers(Panel(Look.Normal, LocalizationTerms.Meta.Popup.Profile.Title, CloseSelf,
            Row(44, side, Layers(Scroll(grid).High(GridHeight)).Inset().Pad(8, 8))).Wide(1710)).Pad(0, 56, 0, 0);
    }

    Component NamePlate() => Layers(ExternalText("").Sized(40).Shows(() => TournamentPref.Username ?? "", name => name)).Pad(26, 0).Size(292, 86)
        .On("text-field").Tap(ShowUsernamePopup);

    Component Choice(AvatarData avatar)
    {
        const float Ring = FaceSize + 18;
        Component ring = Plate(new(0xFF2CC4C0), Ring / 2).Size(Ring, Ring).At(.5f, .5f), tick = Tick(50).At(1, 1, 10, 8);
        marks[avatar.Key] = [ring, tick];
        return Layers(ring, Icon(avatar.Picture, FaceSize), tick).Size(FaceSize, FaceSize).Tap(() => SetSelectedAvatar(avatar.Key)).Named(avatar.Picture);
    }

    void Mark()
    {
        foreach (var (key, parts) in marks)
            foreach (var part in parts) part.Object.Active = key == selected;
    }

    void SetSelectedAvatar(string key)
    {
        selected = key;
        Mark();
        chosen.Picture = Run.Get<Pictures>().Of(faces.Select(key));
        chosen.Object.StopMotion(complete: true);
        chosen.Object.Punch(new Vector3(.18f, .18f, 0), .4, swings: 3);
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
    }

    void ShowUsernamePopup()
    {
        var names = MainContainer.PopupManager.ShowDialog<TournamentUsernamePopup>(TournamentUsernamePopup.Path);
        names.AskForPlayersName(isForced && !GeneralSettingPref.IsUsernameSet());
        names.OnClose = () =>
        {
            if (!GeneralSettingPref.IsUsernameSet()) CloseNow();
        };
    }

    void Confirm() => Run.Watch(SaveAvatar(), "saving the face");

    async Task SaveAvatar()
    {
        string? saved = (await Waiting.For(() => TournamentApi.SetAvatar(selected))).Data?.avatar;
        // The story must go on without a server too; a contest sends name and face again before it is joined.
        if ((saved ?? (isForced ? selected : null)) is { } key)
        {
            TournamentPref.Avatar = key;
            CloseNow();
        }
        else PurchaseFeedback.ShowFailure(LocalizationTerms.General.Error.SendingData);
    }

    public override void CloseSelf()
    {
        if (!isForced || GeneralSettingPref.IsUsernameSet()) base.CloseSelf();
    }
}
