namespace Gemtide.Engine;

/// <summary>
/// Is told about each file and component that goes into a template. The build of the content uses this to check templates.
/// </summary>
interface ITemplateWatcher
{
    void Included(string file);

    void Filled(string file, Component component, Element element);
}
