using System.Text;

namespace Vexo.Assets;

/// <summary>Reads and writes files for the bundle system. It doesn't catch exceptions.</summary>
public interface IFileSystemProvider
{
    FileStream CreateFileStream(string localFile, FileMode fileMode, FileAccess fileAccess, FileShare fileShare);
    void CreateDirectoryIfNotExit(string directoryPath);
    long? GetFileSize(string fileName);
    bool CheckIfFileExists(string filePath);
    void DeleteFile(string path);
    T ReadJsonFromFile<T>(string path);
    Task<T> ReadJsonFromFileAsync<T>(string path);
    void WriteJsonToFile<T>(T obj, string path);
    void WriteJsonToFileAsync<T>(T obj, string path);
    byte[] ReadFile(string path);
    Task<byte[]> ReadFileAsync(string path);

    /// <summary>Copies the file to the new name and, in spite of the method's name, keeps the old one.</summary>
    Task RenameFile(string oldName, string newName);
}

public sealed class FileSystemProvider : IFileSystemProvider
{
    public FileStream CreateFileStream(string localFile, FileMode fileMode, FileAccess fileAccess, FileShare fileShare) =>
        new(localFile, fileMode, fileAccess, fileShare);

    public void CreateDirectoryIfNotExit(string directoryPath) => Directory.CreateDirectory(directoryPath);

    public long? GetFileSize(string fileName) => new FileInfo(fileName) is { Exists: true } file ? file.Length : null;

    public bool CheckIfFileExists(string filePath) => File.Exists(filePath);

    public void DeleteFile(string path) => File.Delete(path);

    public T ReadJsonFromFile<T>(string path) => Json.Read<T>(File.ReadAllText(path));

    public async Task<T> ReadJsonFromFileAsync<T>(string path) => Json.Read<T>(Encoding.UTF8.GetString(await ReadFileAsync(path)));

    public void WriteJsonToFile<T>(T obj, string path) => Replace(path, Json.Write(obj));

    public void WriteJsonToFileAsync<T>(T obj, string path)
    {
        var text = Json.Write(obj);
        Background.Track(Task.Run(() => Replace(path, text))).Forget();
    }

    public byte[] ReadFile(string path) => File.ReadAllBytes(path);

    public Task<byte[]> ReadFileAsync(string path) => Background.Track(File.ReadAllBytesAsync(path));

    public Task RenameFile(string oldName, string newName) =>
        Background.Track(Task.Run(() => File.Copy(oldName, newName, overwrite: true)));

    // Writes to a second file first. If the game is killed or the disk is full, the old file stays whole.
    static void Replace(string path, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path + ".tmp", text);
        File.Move(path + ".tmp", path, overwrite: true);
    }
}
