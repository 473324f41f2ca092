/*
 * Answers four paths, and checks the signature before it looks at anything else a request asks
 * for. A request that passes is matched on its path, then on the product, and for descriptions and
 * modules also on a release from ServedRelease; whatever finds no match ends as 404. Module bytes
 * go out whole or as one range, so a download can be resumed.
 */
using System.Collections.Specialized;
using System.Net;
using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text;
using System.Web;
using Newtonsoft.Json.Linq;

namespace Wheelhouse.Services;

/// <summary>Hands out the virtual robot's firmware to those who can sign their request.</summary>
public sealed class FirmwareService(string key, string product) : ILocalService
{
    const string Discovery = "/loadconfig/geturl", List = "/getfile/getallfile";
    const string Description = "/getfile/download", Module = "/getfile/firmware";

    public IEnumerable<string> Paths => [Discovery, List, Description, Module];

    public async Task<HttpResponseMessage> Answer(HttpRequestMessage request, CancellationToken stop)
    {
        // Without a body the form is empty, so the signature is null, equals no digest, and the
        // reply is 403.
        var form = HttpUtility.ParseQueryString(request.Content is { } content ? await content.ReadAsStringAsync(stop) : "");
        var address = request.RequestUri!;
        // The comparison is exact and Digest writes lower-case hex, so the same signature in
        // capitals is refused.
        if (form["signature"] != Digest(Encoding.UTF8.GetBytes(Signed(address.AbsolutePath, form)))) return new(HttpStatusCode.Forbidden);
        // Null for an unknown version. Discovery and the list don't need a release; the other two
        // paths then fall through to 404.
        var release = Array.Find(ServedRelease.All, release => release.Version == form["product_version"]);
        return address.AbsolutePath switch
        {
            Discovery => Replies.Json(Endpoints(address.GetLeftPart(UriPartial.Authority)).ToString()),
            List when form["product_id"] == product => Replies.Json(ServedRelease.List),
            Description when form["product_id"] == product && release is not null =>
                new() { Content = new StringContent(release.Description(product)) },
            Module when form["product_id"] == product && release?.Find(form["module_id"], form["module_version"]) is { } module =>
                Range(module.Bytes, request.Headers.Range?.Ranges.First()),
            _ => new(HttpStatusCode.NotFound),
        };
    }

    internal static string Digest(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    /// <summary>Fields that a request doesn't have count as empty, so one rule serves for all but discovery.</summary>
    string Signed(string path, NameValueCollection form) => path == Discovery
        ? form["time"] + form["os"] + form["version"] + key
        : key + form["product_id"] + form["product_version"] + form["module_id"] + form["module_version"] + form["token"];

    static JObject Endpoints(string host) =>
        new() { ["apis"] = new JObject { ["allfile"] = host + List, ["config"] = host + Description, ["firm"] = host + Module } };

    /// <summary>
    /// Serves the first range asked for. One that counts from the end, such as "bytes=-500", has no
    /// From and gets the whole file with status 200.
    /// </summary>
    static HttpResponseMessage Range(byte[] file, RangeItemHeaderValue? range)
    {
        if (range is not { From: { } from }) return new() { Content = new ByteArrayContent(file) };
        if (from >= file.Length)
            return new(HttpStatusCode.RequestedRangeNotSatisfiable) { Content = { Headers = { ContentRange = new(file.Length) } } };
        // Both ends are inclusive, hence the + 1 below. For a file of 65,536 bytes, "bytes=65000-"
        // gives to = 65,535 and a part of 536 bytes. Both ends lie within the array here, so the
        // casts to int can't overflow.
        long to = Math.Min(range.To ?? long.MaxValue, file.Length - 1);
        var part = new ByteArrayContent(file, (int)from, (int)(to - from + 1)) { Headers = { ContentRange = new(from, to, file.Length) } };
        return new(HttpStatusCode.PartialContent) { Content = part };
    }
}
