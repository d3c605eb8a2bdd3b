/*
 * Owns a new temporary folder until Dispose deletes it with its contents; an IOException there is
 * printed, not thrown.
 */
namespace Gemtide.Testing;

public sealed class ScratchFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("gemtide-").FullName;

    public void Dispose()
    {
        try
        {
            Directory.Delete(Path, recursive: true);
        }
        catch (IOException failure)
        {
            Console.WriteLine($"{Path} stays behind: {failure.Message}");
        }
    }
}
