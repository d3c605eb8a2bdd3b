using IoC;

namespace Vexo.Assets;

/// <summary>
/// A file that is downloaded in blocks. Each block is stored in a file of its own, so that an interrupted download can continue later.
/// </summary>
public sealed class DownloadFile(string url, string localPath, long size)
{
    public enum StateType { None, Pause, Wait, Loading, Completed, Failed }

    readonly IFileSystemProvider fileSystem = DependencyManager.Resolve<IFileSystemProvider>()!;
    readonly Lock lockObj = new();
    int partitionCompleted;
    int partitions = 1;

    public event Action<DownloadFile>? completeCallback;

    public List<FileBlock> blockList { get; } = [];
    public string url { get; } = url;
    public StateType state { get; set; }
    public long loadedSize => blockList.Sum(block => block.loadedSize);
    public float progress => size <= 0 ? 0 : (float)loadedSize / size;

    public string BlockPath(int blockIndex) => localPath + blockIndex;

    public void SeparateToBlocks(int partitions)
    {
        if (partitions <= 0)
            return;
        this.partitions = partitions;
        blockList.Clear();
        var length = size / partitions;
        for (var i = 0; i < partitions; i++)
        {
            var end = i == partitions - 1 ? size - 1 : (i + 1) * length - 1;
            blockList.Add(new FileBlock(this, BlockPath(i), i * length, end) { loadedSize = fileSystem.GetFileSize(BlockPath(i)) ?? 0 });
        }
    }

    public void OnBlockDownloadCompleted()
    {
        lock (lockObj)
            if (++partitionCompleted == partitions)
                MergeBlocks();
    }

    void MergeBlocks()
    {
        using (var whole = File.Create(localPath))
            for (var i = 0; i < partitions; i++)
            {
                whole.Write(fileSystem.ReadFile(BlockPath(i)));
                fileSystem.DeleteFile(BlockPath(i));
            }
        state = StateType.Completed;
        completeCallback?.Invoke(this);
    }
}

/// <summary>A part of the file, from the byte <paramref name="begin"/> up to and including the byte <paramref name="end"/>.</summary>
public sealed record FileBlock(DownloadFile downloadFile, string tmpPath, long begin, long end)
{
    public long loadedSize { get; set; }
    public long size => end - begin;

    public bool IsDownloadCompleted() => end > 0 && begin + loadedSize > end;
}
