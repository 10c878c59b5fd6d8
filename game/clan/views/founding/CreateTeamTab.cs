using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Lets the player found a team.</summary>
sealed class CreateTeamTab : View
{
    const int MinNameLength = 3;

    public TeamForm Form { get; } = new(null);
    public Button? CreateButton { get; private set; }

    static int Cost => ClanConfig.Teams.CreateTeamCoinCost;
    static bool CanPay => MainContainer.MetaInventory.CurrentCoin >= Cost;

    protected override Component Build()
    {
        var label = Row(14, Text(string.Format(LocalizationTerms.Clan.Tabs.CreateTeam.CreateTeamButton, Digits(Cost))), Icon("coin", 64));
        CreateButton = Button(label, Create, CanPay ? ButtonLook.Primary : ButtonLook.Resting).AtLeast(480).Named("create");
        return Form.Page(CreateButton);
    }

    /// <summary>The button becomes green when the player has bought enough coins in the shop.</summary>
    protected override void Frame()
    {
        if (CreateButton?.Look == ButtonLook.Resting && CanPay) CreateButton.Look = ButtonLook.Primary;
    }

    void Create()
    {
        if (!CanPay)
        {
            ShopBundlePopup.ShowWithChecked(onFinished: null, PurchasePageName.MetaSpecialIcon);  // the player can buy coins there
            return;
        }
        var name = Form.NameField!;
        if (name.Text == "")
        {
            ClanAnimatedErrorText.Show(LocalizationTerms.Clan.Error.CreateTeam.EmptyTeamName, name);
            return;
        }
        if (!NameSelectionValidator.IsSelectedNameValid(name.Text, MinNameLength))
        {
            // This message is longer than the others, and needs more time to be read.
            ClanAnimatedErrorText.Show(LocalizationTerms.Clan.Error.CreateTeam.InvalidTeamName, name, holdSeconds: 1);
            return;
        }
        Run.Watch(ClanJoiningHandler.FoundTeam(Form.Draft), "founding a team");
    }
}
