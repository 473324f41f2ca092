/*
 * Turns an operation and its form into a signed request for the account service. doAccountRequest
 * takes the key from the key chain, signs the identifying headers, enciphers the parameters that
 * the table lists for the operation, picks the address and hands all to LumadexManager. The table
 * lives in ClientState and must be filled by Init first, or passwords would go out unenciphered.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Services;
using static Wheelhouse.Accounts.CommonNetConsts;
using static Wheelhouse.Bridge.ZylKeyChainIndex;
using static Wheelhouse.Services.ZylServerURL;

namespace Wheelhouse.Accounts;

/// <summary>What all requests share: address, enciphered passwords, headers and signature.</summary>
public static partial class UserCenterManager
{
    /// <summary>The parameters that an operation sends enciphered.</summary>
    static List<Dictionary<string, object>> apiNeedsEncryptParam => Application.Current.Part<ClientState>().apiNeedsEncryptParam;

    /// <summary>Fills the table of enciphered parameters. <see cref="LumadexManager"/> calls it before any request leaves.</summary>
    public static void Init()
    {
        // Emptied first, so that a second Init doesn't double the rows.
        apiNeedsEncryptParam.Clear();
        Add(UserCenterResetPasswordByPhone, "password", "confirmPassword");
        Add(UserCenterLoginByPhone, "password");
        Add(UserCenterLoginByEmail, "password");
        Add(UserCenterRegisterByPhone, "password", "confirmPassword");
        Add(UserCenterRegisterByEmail, "password", "confirmPassword");
        Add(UserCenterCheckWeakPassword, "password");

        static void Add(ZylServerURL api, params string[] names) =>
            apiNeedsEncryptParam.Add(new() { [UserCenter_Key_EncryptApi] = api, [UserCenter_Key_EncryptParamsKey] = names });
    }

    /// <summary>Unix time in whole seconds.</summary>
    public static string GetTimeStamp() =>
        Math.Round((Application.Current.Scene.Now - DateTimeOffset.UnixEpoch).TotalSeconds).ToString(CultureInfo.InvariantCulture);

    public static void doAccountRequest(string method, ZylServerURL url, IEnumerable<(string Name, string? Value)> form,
        Action<ZylResponse>? success, Action<LumadexError>? failure)
    {
        // Keeps the form's order and turns null values into empty text. A name given twice throws.
        var parameters = new OrderedDictionary<string, string>(form.Select(one => KeyValuePair.Create(one.Name, one.Value ?? "")));
        string key = ZylRoboSecurity.GetSecurityKeyByKeyChainIndex(
            NetworkConst.isDebug ? ZylUCSecretKeyForDebug : ZylUCSecretKeyForRelease);
        var headers = Identification();
        // Signed before Encrypted-Mc and Sign-Mc are added, so the signature covers just the five
        // headers of Identification. Moving this line down would change what is signed.
        string signature = RequestSignature.Sign(headers, key);
        if (encryptParamKeysOfApi(url) is [_, ..] secrets)
        {
            // If enciphering fails, nothing is sent and the caller hears of a network failure.
            if (!encryptParamOfApi(parameters, secrets, key))
            {
                failure?.Invoke(LumadexError.Network);
                return;
            }
            headers["Encrypted-Mc"] = "1";
        }
        headers["Sign-Mc"] = signature;
        var request = new ZylRequest(method, Address(url, parameters), url) { headers = headers, parameters = parameters };
        LumadexManager.Instance!.doAccountRequest(
            ZylLumadexRequestObject.requestWithMethod(request, error: null), start: null, success, failure);
    }

    static void Post(ZylServerURL url, (string, string?)[] form, Action<ZylResponse>? success, Action<LumadexError>? failure) =>
        doAccountRequest("POST", url, form, success, failure);

    /// <summary>
    /// The row holds the operation as an object, hence Equals. An operation without a row gives an
    /// empty array, and its parameters go out as they are.
    /// </summary>
    static string[] encryptParamKeysOfApi(ZylServerURL url) =>
        apiNeedsEncryptParam.Find(row => url.Equals(row[UserCenter_Key_EncryptApi]))?[UserCenter_Key_EncryptParamsKey] as string[] ?? [];

    /// <summary>
    /// Replaces the values in place. The form must hold each listed name, confirmPassword included:
    /// a missing one throws KeyNotFoundException, which the catch doesn't take.
    /// </summary>
    static bool encryptParamOfApi(OrderedDictionary<string, string> parameters, string[] names, string key)
    {
        string vector = ZylRoboSecurity.GetSecurityKeyByKeyChainIndex(ZylUCParamEncryptVector);
        try
        {
            foreach (string name in names) parameters[name] = AESCrypt.encryptAES(parameters[name], key, vector, toHexCode: true);
            return true;
        }
        catch (ArgumentException error)
        {
            Debuger.LogError($"The key chain has no vector for passwords: {error.Message}");
            return false;
        }
    }

    /// <summary>
    /// Built anew for each request, as InvokeId-Mc and Timestamp-Mc belong to one call. "Microsoft
    /// " is cut off because GetClientNameMC looks at how the system's name begins: "Microsoft
    /// Windows 10.0.19045" would match none of its cases and get the fallback name.
    /// </summary>
    static OrderedDictionary<string, string> Identification() => new()
    {
        ["ClientName-Mc"] = RequestSignature.GetClientNameMC(
            RuntimeInformation.OSDescription.Replace("Microsoft ", ""), Application.Version),
        ["DeviceId-Mc"] = Configuration.Current.DeviceId,
        ["InvokeId-Mc"] = Common.NewGuid().ToString(),
        ["AppId-Mc"] = "vyrmek_app",
        ["Timestamp-Mc"] = GetTimeStamp(),
    };

    /// <summary>
    /// The address of a request. What concerns a user without an account stays on this machine, whatever service is configured.
    /// </summary>
    static string Address(ZylServerURL url, OrderedDictionary<string, string> parameters)
    {
        string address = ZylServerURLManager.defaultManager.GetURLString(url, NetworkConst.isDebug)!;
        // With a token, the current account decides. Without one, as at a sign-in, the e-mail
        // address does; both are readable here because the table lists neither for enciphering.
        bool local = parameters.ContainsKey("token") ? Account.IsLocalUser : LocalUser.Owns(parameters.GetValueOrDefault("email"));
        // Cuts off as many characters as the configured account address has and puts this machine
        // before the rest, so the full address must begin with that configured one.
        return local ? WebSwitch.ThisMachine + address[Configuration.Current.Address("account").Length..] : address;
    }
}
