using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>A page of the settings.</summary>
abstract class BaseTab
{
    public const float Width = 968, Height = 626;

    protected static Run Run => Run.Current;
    protected static MetaSettingData Addresses => MetaSettingData.Current;

    public abstract string Title { get; }

    /// <summary>False: it would be empty, and has no tab.</summary>
    public virtual bool IsThere => true;

    /// <summary>Something on it is new to the player; seeing the page clears that.</summary>
    public abstract bool HasNews { get; set; }
    public abstract Component Build();

    /// <summary>Floats a few words over the dialog.</summary>
    public Action<string> ShowLabel { get; set; } = _ => { };

    /// <summary>For a button whose feature isn't there.</summary>
    public void Refuse(string why)
    {
        ShowLabel(why);
        PlindoAudio.Play(AudioLibrary.BUBBLE);
        PlindoAudio.Play(AudioLibrary.TRANSITION);
    }

    /// <summary>A button that leads out of the game sounds like leaving.</summary>
    protected static Button Leading(Button button)
    {
        button.Sound = AudioLibrary.BUTTON_CLOSE;
        return button;
    }

    /// <param name="shown">For an address of our own making, such as a mail: what people call it. Null: only a web page opens.</param>
    protected static void OpenAddress(string address, string? shown = null)
    {
        PlindoAudio.Play(AudioLibrary.TRANSITION);
        if (shown == null) ServerWords.Visit(address);
        else AddressPopup.Open(address, shown);
    }
}
