namespace Gemtide.Engine;

/// <summary>Is told what goes into a template while it is being made. The build of the content uses this to check templates.</summary>
interface ITemplateWatcher
{
    void Included(string file);

    void Filled(string file, Component component, Element element);
}
