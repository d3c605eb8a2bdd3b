{
	"type":"LevelScriptOrdered", "order":"9", "world":"Pearl Isles", "id":"isles9", "name":"Last Drop", "local":"1",
	"stars":{"type":"LevelStars", "1":"12", "2":"20", "3":"28"},
	"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"},
	"nodes":{
		{"type":"ZMatchThree.Core.LevelStartNode", "ID":"0"},
		{
			"type":"ZMatchThree.Core.BuildLevelNode", "ID":"1",
			"level":{
				"type":"ZMatchThree.Core.Level", "size":"5x5", "gamePlay":"Click", "physic":"Straight", "seed":"909",
				"slots":{"$cells":{"rows":{". . . . .", ". . . . .", ". . . . .", ". . . . .", ". . . . ."}, ".":{"ID":"Chip"}}},
				"extensions":{{"type":"ContentInfo", "ID":"StarGoal"}}
			}
		},
		{"type":"ZMatchThree.Core.LevelCompleteNode", "ID":"2", "bonus":"RocketBonus", "completeType":"0"},
		{
			"type":"Zentro.Dialogues.DialogueNode", "ID":"3",
			"instructions":{
				{"type":"Zentro.Dialogues.CharacterShowInstruction", "side":"0", "characterName":"Diver"},
				{
					"type":"Zentro.Dialogues.SayInstruction", "side":"0",
					"text":"Tap a group of gems to clear it. No new ones come, so make them count!"
				},
				{"type":"Zentro.Dialogues.TapToContinueInstruction"}
			}
		},
		{"type":"Zentro.Dialogues.DialogueNode", "ID":"4", "instructions":{{"type":"Zentro.Dialogues.ClearInstruction"}}}
	},
	"connections":{"(0, 0)-(1, 0)", "(1, 1)-(2, 0)", "(1, 1)-(3, 0)", "(3, 1)-(4, 0)"}
}
