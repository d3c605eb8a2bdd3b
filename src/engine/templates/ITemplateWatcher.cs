namespace Gemtide.Engine;

/// <summary>Lets the content build check templates while they are being made.</summary>
interface ITemplateWatcher
{
    void Included(string file);

    void Filled(string file, Component component, Element element);
}
