using Gemtide.Engine;
using Gemtide.Pack;

if (args is not [var source, var output, var cache])
{
    Console.Error.WriteLine("usage: pack <content folder> <output folder> <cache folder>");
    return 2;
}

// Whoever writes content needs the line in the file, not that in the code which read it.
Log.Output = line => Log.Print(line with { Stack = "" });

var problems = new Packer(source, output, cache).Run();
foreach (var problem in problems)
    Console.Error.WriteLine($"{problem.Place}: error CONTENT: {problem.Message}");
return problems.Count == 0 ? 0 : 1;
