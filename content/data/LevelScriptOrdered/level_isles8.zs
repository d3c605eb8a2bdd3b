{
	"type":"LevelScriptOrdered", "order":"8", "world":"Pearl Isles", "id":"isles8", "name":"Anchor Chain", "local":"1",
	"stars":{"type":"LevelStars", "1":"60", "2":"110", "3":"160"},
	"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"},
	"extensions":{{"type":"ContentInfo", "ID":"Moves", "count":"18"}, {"type":"ContentInfo", "ID":"LevelBoosters", "set":{"Jumpers"}}},
	"nodes":{
		{"type":"ZMatchThree.Core.LevelStartNode", "ID":"0"},
		{
			"type":"ZMatchThree.Core.BuildLevelNode", "ID":"1",
			"level":{
				"type":"ZMatchThree.Core.Level", "size":"6x6", "gamePlay":"Chain", "physic":"Straight", "seed":"808",
				"slots":{
					"$cells":{
						"rows":{
							".^ .^ .^ .^ .^ .^",
							".  .  .  .  .  . ",
							".  .  .  .  .  . ",
							".  .  U  .  .  . ",
							".  .  .  .  .  . ",
							".  .  .  .  .  . "
						},
						".":{"ID":"Chip"},
						"^":{"ID":"ChipGenerator"},
						"U":{"ID":"UniversalChip"}
					}
				},
				"extensions":{
					{"type":"ContentInfo", "ID":"ColorGoal", "colcount":"16", "info":{"type":"ItemColorInfo", "t":"1", "ID":"1"}},
					{"type":"ContentInfo", "ID":"ColorGoal", "colcount":"16", "info":{"type":"ItemColorInfo", "t":"1", "ID":"3"}},
					{"type":"ContentInfo", "ID":"FieldBoosters", "set":{"Mallet", "Keg", "Shuffle"}}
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
					"text":"Draw a chain through gems of one colour. A long one leaves a special behind!"
				},
				{"type":"Zentro.Dialogues.TapToContinueInstruction"}
			}
		},
		{"type":"Zentro.Dialogues.DialogueNode", "ID":"4", "instructions":{{"type":"Zentro.Dialogues.ClearInstruction"}}}
	},
	"connections":{"(0, 0)-(1, 0)", "(1, 1)-(2, 0)", "(1, 1)-(3, 0)", "(3, 1)-(4, 0)"}
}
