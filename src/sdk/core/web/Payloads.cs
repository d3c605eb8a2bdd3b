/*
 * Supplies the address text or body, the content type and the default method that WebRequest reads
 * when it builds a request. A URL-encoded payload travels in the address and has no body, whereas
 * a JSON payload travels as UTF-8 bytes in the body.
 */
using System.Text;

namespace Pelagon.Web;

public interface IWebRequestPayload
{
    string Payload { get; }
    string ContentType { get; }
    string DefaultMethod { get; }
    bool AttachToUri { get; }
    byte[]? BinaryData { get; }
}

public sealed record UrlEncodedPayload(string Payload = "") : IWebRequestPayload
{
    public string ContentType => "application/x-www-form-urlencoded";
    public string DefaultMethod => "GET";
    public bool AttachToUri => true;
    public byte[]? BinaryData => null;

    /// <summary>
    /// The leading separator is part of the text: the pairs a=1 and b="x y" give
    /// "?a=1&amp;b=x%20y". Null or an empty sequence gives an empty string, which leaves the
    /// address unchanged.
    /// </summary>
    public static UrlEncodedPayload CreateFromDictionary(IEnumerable<KeyValuePair<string, string>>? parameters) => new(string.Concat(
        (parameters ?? []).Select((entry, index) => $"{(index == 0 ? '?' : '&')}{entry.Key}={Uri.EscapeDataString(entry.Value)}")));
}

public sealed record JsonPayload(string Payload) : IWebRequestPayload
{
    public string ContentType => "application/json";
    public string DefaultMethod => "POST";
    public bool AttachToUri => false;
    public byte[] BinaryData => Encoding.UTF8.GetBytes(Payload);

    public static JsonPayload CreatePostFromObject(object value) => new(Json.SerializeToString(value));
}

public sealed class JsonHttpContent(object value, Encoding? encoding = null)
    : StringContent(Json.SerializeToString(value), encoding ?? Encoding.UTF8, "application/json");
