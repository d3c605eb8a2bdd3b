/*
 * Adds nothing to PopupBase, whose behaviour this popup uses unchanged.
 */
namespace Vexo.UI;

public sealed class NoPossibleMovesPopup : PopupBase;
