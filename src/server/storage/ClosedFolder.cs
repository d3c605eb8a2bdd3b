namespace Gemtide.Server;

/// <summary>The players can't be reached: a full disk, a missing right, a file in the way. Whoever asks is told what to mend.</summary>
sealed class ClosedFolder(string folder, Exception cause) : Refusal($"Your game in {folder} can't be opened: {cause.Message}");
