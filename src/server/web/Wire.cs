/*
 * Builds the JSON pieces of the server's answers, hashes text to hex, and sends a text body
 * through SendAsync, to which SendJsonAsync only adds the JSON type.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Microsoft.AspNetCore.Http;

namespace Gemtide.Server;

static class Wire
{
    public static JsonArray List<T>(IEnumerable<T> items, Func<T, JsonNode?> write) => new([.. items.Select(write)]);

    public static JsonArray List(params IEnumerable<int> numbers) => List(numbers, number => number);

    public static JsonArray Rows(IEnumerable<int[]> rows) => List(rows, row => List(row));

    public static JsonObject Success() => new() { ["isSuccess"] = true };

    public static string Hash(string text) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    public static Task SendJsonAsync(this HttpResponse response, string json) => response.SendAsync("application/json", json);

    public static async Task SendAsync(this HttpResponse response, string type, string text)
    {
        var body = Encoding.UTF8.GetBytes(text);
        response.ContentType = $"{type}; charset=utf-8";
        // Counted from the encoded bytes, not the characters: "é" is one character but two bytes
        // in UTF-8, so text.Length would announce too short a body.
        response.ContentLength = body.Length;
        await response.Body.WriteAsync(body);
    }
}
