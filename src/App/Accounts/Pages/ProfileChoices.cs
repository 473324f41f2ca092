using System.Globalization;
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Accounts;

/// <summary>What is chosen and not typed in a profile: picture and gender, each in a picker. The country is only shown.</summary>
public sealed class ProfileChoices : Component
{
    static readonly string[] SexNamesList = ["account_male_btn", "account_female_btn", "account_confidentiality_btn"];

    [At("Mask/MoveRoot/CellList/Avatar/Image")] readonly PlayerPicture picture = null!;
    [At("Mask/MoveRoot/CellList/Avatar/Action")] readonly Text pictureAction = null!;
    [At("Mask/MoveRoot/CellList/NameInputField")] readonly InputField name = null!;
    [At("Mask/MoveRoot/CellList/SexCell/Text")] readonly Text sexName = null!;
    [At("Mask/MoveRoot/CellList/CountryButton/Text")] readonly Text countryName = null!;
    [At("AvatarsGroup")] readonly AvatarPicker RegisterStep2AvatarsToggleGroup = null!;
    [At("SexToggleGroup")] readonly ToggleGroupSelect RegisterStep2SexToggleGroup = null!;

    /// <summary>The number of the chosen picture; -1 until one is chosen.</summary>
    public int RegisterAvatarID => picture.Avatar;

    /// <summary>The chosen gender: 0 male, 1 female, 2 not disclosed; -1 until one is chosen.</summary>
    public int Sex => RegisterStep2SexToggleGroup.selectID;

    protected override void OnCreate() => RegisterStep2AvatarsToggleGroup.Chosen += OnAvatarChosen;

    protected override void OnEnable() => countryName.Value = NameOf(ZylCountryCodeManager.defaultManager.CountryCode);

    /// <summary>The name of a country in the current language, as far as the system knows it.</summary>
    static string NameOf(string country)
    {
        string language = Languages.CurrentLanguageType is ZylLanguageType.zhHant ? "zh-Hant" : $"{Languages.CurrentLanguageType}";
        try { return new RegionInfo($"{language}-{country}").NativeName; }
        catch (ArgumentException) { return country; }
    }

    void OnAvatarButtonClick() => RegisterStep2AvatarsToggleGroup.Open(RegisterAvatarID);

    void OnAvatarChosen(int avatar)
    {
        picture.Avatar = avatar;
        pictureAction.Key = "account_avatar_change_btn";
        if (name.Value == "") Scene.Focus.Set(name);
    }

    void OnSexCellButtonClick()
    {
        RegisterStep2SexToggleGroup.Node.Active = true;
        Scene.Focus.Set(RegisterStep2SexToggleGroup.Node.GetAll<Toggle>().ElementAt(Math.Max(0, Sex)));
    }

    void OnSexSelectGroupPanelClcik()
    {
        sexName.Key = Sex < 0 ? "common_select" : SexNamesList[Sex];
        RegisterStep2SexToggleGroup.Node.Active = false;
    }

    // The country is that of this machine: it has no picker to open or close
    public void OnCountryButtonClick() { }
    public void OnCountrySelectGroupPanelClcik() { }
}
