{
	"type":"LevelScriptOrdered", "order":"4", "world":"Pearl Isles", "id":"isles4", "name":"The Current", "local":"1",
	"stars":{"type":"LevelStars", "1":"60", "2":"120", "3":"180"},
	"colorSettings":{"type":"ZMatchThree.Core.FixedSizeColorSettings", "count":"4"},
	"extensions":{{"type":"ContentInfo", "ID":"Moves", "count":"18"}},
	"nodes":{
		{"type":"ZMatchThree.Core.LevelStartNode", "ID":"0"},
		{
			"type":"ZMatchThree.Core.BuildLevelNode", "ID":"1",
			"level":{
				"type":"ZMatchThree.Core.Level", "size":"6x6", "gamePlay":"LocalSwap", "physic":"Straight", "seed":"404",
				"slots":{
					"$cells":{
						"rows":{
							".^ .^ .^ .^ .^ .^",
							".  .  .  .  .  . ",
							".  .  .  .  .  . ",
							".  .  .> .> .> . ",
							".  .  .> .> .> . ",
							".  .  .> .> .> . "
						},
						".":{"ID":"Chip"},
						"^":{"ID":"ChipGenerator"},
						">":{"ID":"Current"}
					}
				},
				"extensions":{
					{"type":"ContentInfo", "ID":"StarGoal"},
					{
						"type":"ContentInfo", "ID":"Gravitation",
						"directionKeys":{
							"0x0", "1x0", "2x0", "3x0", "4x0", "0x1", "1x1", "2x1", "3x1", "4x1", "5x1", "0x2", "1x2", "2x2", "3x2",
							"4x2", "5x2", "0x3", "1x3", "2x3", "3x3", "4x3", "5x3", "0x4", "1x4", "2x4", "3x4", "4x4", "5x4", "0x5",
							"1x5", "2x5", "3x5", "4x5", "5x5"
						},
						"directionValues":{
							"8", "8", "1", "1", "1", "8", "8", "9", "1", "1", "8", "8", "8", "9", "1", "1", "8", "8", "8", "8", "8",
							"8", "8", "8", "8", "8", "8", "8", "8", "8", "8", "8", "8", "8", "8"
						}
					},
					{
						"type":"ContentInfo", "ID":"Walls",
						"orientationKeys":{"3x3", "3x4", "4x3", "5x3"},
						"orientationValues":{"6", "2", "4", "6"}
					},
					{"type":"ContentInfo", "ID":"AllFieldBoosters"}
				}
			}
		},
		{"type":"ZMatchThree.Core.LevelCompleteNode", "ID":"2", "bonus":"RocketBonus", "completeType":"0"}
	},
	"connections":{"(0, 0)-(1, 0)", "(1, 1)-(2, 0)"}
}
