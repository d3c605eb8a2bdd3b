using Gemtide.Engine;
using Gemtide.Pack;

if (args is not [var source, var output, var cache])
{
    Console.Error.WriteLine("usage: pack <content folder> <output folder> <cache folder>");
    return 2;
}

// Leaves out the stack trace: an author of content needs the line in the content file, not the code that read it.
Log.Output = line => Log.Print(line with { Stack = "" });

var problems = new Packer(source, output, cache).Run();
foreach (var problem in problems)
    Console.Error.WriteLine($"{problem.Place}: error CONTENT: {problem.Message}");
return problems.Count == 0 ? 0 : 1;
