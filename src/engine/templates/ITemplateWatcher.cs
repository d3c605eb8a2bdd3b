namespace Gemtide.Engine;

/// <summary>Lets the content build look at templates as they are made.</summary>
interface ITemplateWatcher
{
    void Included(string file);

    void Filled(string file, Component component, Element element);
}
