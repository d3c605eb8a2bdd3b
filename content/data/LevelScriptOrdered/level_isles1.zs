{
	"type":"LevelScriptOrdered", "order":"1", "world":"Pearl Isles", "id":"isles1", "name":"The Shallows", "local":"1",
	"localizationKey":"Shallows",
	"stars":{"type":"LevelStars", "1":"100", "2":"170", "3":"240"},
	"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"},
	"extensions":{{"type":"ContentInfo", "ID":"Moves", "count":"15"}},
	"nodes":{
		{"type":"ZMatchThree.Core.LevelStartNode", "ID":"0"},
		{
			"type":"ZMatchThree.Core.BuildLevelNode", "ID":"1",
			"level":{
				"type":"ZMatchThree.Core.Level", "size":"6x6", "gamePlay":"LocalSwap", "physic":"Straight", "seed":"101",
				"slots":{
					"$cells":{
						"rows":{
							".^ .^ .^ .^ .^ .^",
							".  .  .  .  .  . ",
							".  .  .  .  .  . ",
							".  .  .  .  .  . ",
							".  .  .  .  .  . ",
							".  .  .  .  .  . "
						},
						".":{"ID":"Chip"},
						"^":{"ID":"ChipGenerator"}
					}
				},
				"layers":{{"type":"ZMatchThree.Core.AllSlotsLayer", "ID":"All"}},
				"extensions":{
					{"type":"ContentInfo", "ID":"ColorGoal", "colcount":"14", "info":{"type":"ItemColorInfo", "t":"1", "ID":"2"}},
					{"type":"ContentInfo", "ID":"MatchesGoal", "colcount":"10"}
				}
			}
		},
		{"type":"ZMatchThree.Core.LevelCompleteNode", "ID":"2", "bonus":"RocketBonus", "completeType":"0"},
		{
			"type":"Zentro.Dialogues.DialogueNode", "ID":"3",
			"instructions":{
				{"type":"Zentro.Dialogues.CharacterShowInstruction", "side":"0", "characterName":"Diver"},
				{
					"type":"Zentro.Dialogues.SayInstruction", "side":"0",
					"text":"Welcome to the Pearl Isles! Swap two gems to line up three of a kind."
				},
				{"type":"Zentro.Dialogues.TapToContinueInstruction"}
			}
		},
		{
			"type":"Zentro.Dialogues.DialogueNode", "ID":"4",
			"instructions":{
				{"type":"Zentro.Dialogues.CharacterShowInstruction", "side":"1", "characterName":"Pelican"},
				{"type":"Zentro.Dialogues.SayInstruction", "side":"1", "localized":"1", "localizationKey":"goals"},
				{"type":"Zentro.Dialogues.TapToContinueInstruction"}
			}
		},
		{"type":"Zentro.Dialogues.DialogueNode", "ID":"5", "instructions":{{"type":"Zentro.Dialogues.ClearInstruction"}}},
		{"type":"ZMatchThree.Core.MatchThreeSwapHelpNode", "ID":"6", "handName":"HelperHand", "layerID":"All"}
	},
	"connections":{"(0, 0)-(1, 0)", "(1, 1)-(2, 0)", "(1, 1)-(3, 0)", "(3, 1)-(4, 0)", "(4, 1)-(5, 0)", "(5, 1)-(6, 0)"}
}
